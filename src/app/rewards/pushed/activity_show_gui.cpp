#include "app/rewards/pushed/activity_show_gui.hpp"

#include "app/rewards/coins/activity_manager.hpp"
#include "framework/screens/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(ActivityShowGui);
HOST_COMPONENT(GiftBagRewardItem);

void GiftBagRewardItem::SetData(const ActivityAward& award, int number, Scope& filling) {
  itemName->SetText(award.name);
  count->SetText(fmt::format("×{}", number));
  cachedTextures_.Show(filling, award.image, icon, 120, 120);
}

void ActivityShowGui::Init() {
  BaseGui::Init();
  OnClick("GetSouvenirBtn", {this, &ActivityShowGui::accept});
  OnClick("GetGiftBagBtn", {this, [this] { GuiManager::Instance->Close(this); }});
}

void ActivityShowGui::accept() {
  if (!holds_) return GuiManager::Instance->Close(this);
  souvenirView->SetActive(false);
  giftView->SetActive(true);
}

Task<> ActivityShowGui::OnInitDataStart(Scope& opening) {
  auto& queue = ActivityManager::Instance();
  const ActivityData* gift = queue.GetActivity(ActivityType::FreeBuy);
  if (!gift) gift = queue.GetActivity(ActivityType::PackageReserve);
  souvenirName->SetText(gift ? gift->name : "");
  if (gift) Texture2DCacheTools::DrawImage(opening, gift->poster, souvenirBg, cachedTextures_);
  showContent(gift ? gift->awards : std::vector<ActivityAward>());
  souvenirView->SetActive(true);
  giftView->SetActive(false);
  co_await BaseGui::OnInitDataStart(opening);
}

// What is listed several times is shown once.
void ActivityShowGui::showContent(const std::vector<ActivityAward>& awards) {
  std::vector<std::pair<ActivityAward, int>> rows;
  for (auto& award : awards) {
    auto row = std::ranges::find(rows, award.id, [](auto& each) { return each.first.id; });
    row == rows.end() ? void(rows.emplace_back(award, 1)) : void(++row->second);
  }
  holds_ = !rows.empty();
  content->Fill(rows, [](auto& row, Node& node, Scope& filling) {
    node.Get<GiftBagRewardItem>()->SetData(row.first, row.second, filling);
  });
}

// One poster stands for both kinds; the next of either kind opens it again.
void ActivityShowGui::OnDisappearStart() {
  for (const char* type : {ActivityType::FreeBuy, ActivityType::PackageReserve})
    ActivityManager::Instance().RemoveActivity(type);
}

}  // namespace citywalk
