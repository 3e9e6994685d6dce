#include "app/example/toolkit_gui.hpp"

#include "app/common/common_service.hpp"
#include "app/example/example_note_gui.hpp"
#include "assets/resource_service.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "host/layout/arranger.hpp"
#include "ui/media/puzzle_gui.hpp"
#include "ui/text/text_line_extensions.hpp"

namespace citywalk {
HOST_COMPONENT(ToolkitGui);
HOST_COMPONENT(ToolkitShopRow);
HOST_COMPONENT(ToolkitNoteCell);
HOST_COMPONENT(ToolkitTaleCell);

namespace {

constexpr int kBoxPrice = 36;

// Panels and tabs, in the layout's order
enum { kShops, kNotes, kTales, kOrder, kGuide };

auto GetNotes(int page, int limit) {
  return CommonService::Instance->GetTravelNoteSum((page - 1) * limit, limit);
}

}  // namespace

void ToolkitShopRow::Show(const ToolkitShop& shop) {
  icon->picture = PictureNamed(shop.icon);
  title->SetText(shop.name);
  note->SetText(shop.address + " · " + shop.since);
}

void ToolkitNoteCell::Show(const SharedNote& note, Scope& filling) {
  title->SetText(note->note_name);
  days->SetText(note->days_num);
  partner->SetText(note->partner);
  cachedTextures_.Show(filling, note->note_picture, picture);
  OnRowTap(*this, node(), [note] { GuiManager::Instance->Open<ExampleNoteGui>({note}); });
}

void ToolkitTaleCell::Show(const ToolkitTale& tale) {
  title->SetText(tale.title);
  text->SetText(tale.text);
}

void ToolkitGui::Init() {
  BaseGui::Init();
  tabs->OnClick = {this, &ToolkitGui::showTab};
  tabs->Init();

  shops->SetItemSelectCallBack = [](Node* cell, int, bool selected) {
    cell->Get<ToolkitShopRow>()->ShowSelected(selected);
  };
  initOrder();
  landmark->InitUI({quarter});
  OnClick("Film", {this, [this] { watchFilm(paging_); }});
}

Task<> ToolkitGui::OnInitDataStart(Scope& opening) {
  std::string text = co_await ResourceService::Instance->LoadTxt("Toolkit");
  town_ = FromJson<ToolkitDto>(text).value();
  taste_ = town_.tastes.front();
  tabs->Choose(kShops);
  co_await BaseGui::OnInitDataStart(opening);
}

void ToolkitGui::OnDisappearStart() {
  audio->StopAudio();
  if (film_) film_->node().Destroy();
  paging_.End();
  Texture2DCacheTools::CleanTexture(pictures_);
}

void ToolkitGui::showTab(int position) {
  paging_.End();
  for (int i = 0; i < static_cast<int>(panels.size()); ++i) panels[i]->SetActive(i == position);
  if (position == kShops) shops->Fill(town_.shops, &ToolkitShopRow::Show);
  if (position == kNotes) notes->Show(GetNotes, &ToolkitNoteCell::Show);
  if (position == kTales) tales->Fill(town_.tales, &ToolkitTaleCell::Show);
  if (position == kOrder) showOrder();
  if (position == kGuide) showGuide();
}

void ToolkitGui::showGuide() {
  pictures->InitCarousel(686, 400,
                         {"place/bridge.png", "place/lanterns.png", "place/garden.png", "place/dye.png"});
  introImages->SetImages({"place/gate.png", "place/academy.png", "place/stage.png", "place/ferry.png"});
  article->Load("notes/one_day.json", true, false, false);
  audio->SetData("audio/bridge.mp3");
  headlines->Init(town_.tales,
                  [](const ToolkitTale& tale, Node& row, Scope&) { row.Get<Label>()->SetText(tale.title); });
}

Task<> ToolkitGui::watchFilm(Scope& paging) {
  Ref<QtVideoPlayer> film = co_await GuiManager::Instance->CreateUINode<QtVideoPlayer>(node());
  film_ = film;
  film->OnPlayerStateChanged.Add(this, [film](PlayerState state) {
    if (state == PlayerState::PlayEnd) film->node().Destroy();
  });
  film->SetUrl("welcome.mp4");
  film->Play();
}

void ToolkitGui::initOrder() {
  number->AddAction = {this, &ToolkitGui::showPrice};
  number->OutOffAction = {this, &ToolkitGui::tooMany};
  number->Reset();
  stars->InitStar();
  stars->SetStar(4);
  favourite->SetIsActive(false);
  rules->onHrefClick.Add(
      this, [](const std::string&) { TipManager::Instance->Toast("糕点当日制作，取货前可以退订"); });
  EventTriggerListener::Get(cake->node()).OnClick.Add(this, [](Node*) {
    std::vector<std::string> pictures = {"place/tea.png", "place/stage.png", "place/ferry.png"};
    GuiManager::Instance->Open<PuzzleGui>({"定胜糕礼盒", pictures});
  });
  OnClick("Order", {this, &ToolkitGui::order});
}

// Cut and wrapped to the widths that the layout gives.
void ToolkitGui::showOrder() {
  LayOutNow(node());
  Texture2DCacheTools::DrawImage(paging_, "place/tea.png", cake, pictures_);
  TextLineExtensions::SetLastTextomitWhenTextOver(*intro, town_.intro);
  tastes->Fill(town_.tastes, [this](const std::string& taste, Node& row) {
    auto& chip = *row.Get<PackageLabelItem>();
    chip.SetTextContent(taste);
    chip.Toggle->SetIsOn(taste == taste_);
    chip.OnClick = {this, [this, taste] { taste_ = taste; }};
  });
  tastes->Get<AutoAdjustGridLayout>()->ReseLayout(0);
}

void ToolkitGui::showPrice(int count, int) {
  price->SetText(std::to_string(count * kBoxPrice));
  unit->Fitter();
}

void ToolkitGui::tooMany(int) {
  TipManager::Instance->Toast(fmt::format("每人最多订 {} 盒", number->BuyNumMax));
}

void ToolkitGui::order() {
  TipManager::Instance->Toast(fmt::format("{}定胜糕 {} 盒，已放进行囊", taste_, number->Num));
}

}  // namespace citywalk
