#include "app/newcomers/gifts/novice_screens.hpp"

#include "app/newcomers/gifts/novice_benefit.hpp"
#include "app/newcomers/gifts/novice_service.hpp"
#include "app/rewards/awards/all_award_gui.hpp"
#include "framework/screens/gui_header.hpp"
#include "framework/screens/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(NoviceGuideGui);
HOST_COMPONENT(NoviceGui);
HOST_COMPONENT(GetNovieCouponGui);

void NoviceGuideGui::Init() {
  BaseGui::Init();
  FillsAgain = true;
  OnClick("Img",
          {this,
           [this] {
             GuiManager::Instance->Open<NoviceGui>();
             GuiManager::Instance->Close(this);
           }},
          "exit");
  OnClick("Close", {this, [this] {
                      if (args.Empty()) NoviceService::OpenPackageGuide();  // it hasn't come by itself
                      GuiManager::Instance->Close(this);
                    }});
}

Task<> NoviceGuideGui::OnInitDataStart(Scope& opening) {
  auto poster = args.Get<std::string>(0);
  if (args.Empty())
    if (auto benefits = co_await NoviceService::Instance->GetNoviceDatas()) poster = benefits->poster;
  Texture2DCacheTools::DrawImage(opening, poster, img, cachedTextures_);
  co_await BaseGui::OnInitDataStart(opening);
}

void NoviceGui::Init() {
  BaseGui::Init();
  Header->BackHandle = [] { NoviceService::OpenPackageGuide(); };
  kinds->OnClick = {this, &NoviceGui::showTab};
}

// Types that no frame shows are left out.
Task<> NoviceGui::OnInitDataStart(Scope& opening) {
  auto benefits = co_await NoviceService::Instance->GetNoviceDatas();
  children_ = benefits ? benefits->child : std::vector<SharedBenefit>();
  std::erase_if(children_,
                [this](auto& child) { return !node().Find(fmt::format("Frame{}", child->activity_type)); });
  if (frame_) frame_->SetActive(false);
  kinds->Fill(children_, &NoviceChild::name);
  empty->Show(children_, benefits.has_value());
  if (!children_.empty()) kinds->Choose(0);
  co_await BaseGui::OnInitDataStart(opening);
}

void NoviceGui::showTab(int tab) {
  if (frame_) frame_->SetActive(false);
  auto& child = children_.at(tab);
  frame_ = node().Find(fmt::format("Frame{}", child->activity_type));
  frame_->SetActive(true);
  frame_->Get<NoviceBenefit>()->SetData({child});
}

void GetNovieCouponGui::Init() {
  BaseGui::Init();
  FillsAgain = true;
  OnClick("OkBtn", [] { GuiManager::Instance->Open<AllAwardGui>(); });
  OnClick("Close", {this, [this] { GuiManager::Instance->Close(this); }}, "exit");
}

Task<> GetNovieCouponGui::OnInitDataStart(Scope& opening) {
  auto pack = co_await NoviceService::Instance->GetNewcomerBenefitCouponList();
  auto awards = pack ? pack->awards_list : decltype(pack->awards_list)();
  coupons->Fill(awards, &NoviceCouponItem::SetData);
  empty->Show(awards, pack != nullptr);
  co_await BaseGui::OnInitDataStart(opening);
}

}  // namespace citywalk
