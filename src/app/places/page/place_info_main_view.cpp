#include "app/places/page/place_info_main_view.hpp"

#include "app/ar/cards/pd_explore_figure_item.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/text/general_text.hpp"
#include "host/stage/part.hpp"

namespace citywalk {
HOST_COMPONENT(PlaceInfoMainView);

void PlaceInfoMainView::OnCreate() {
  EventTriggerListener::Get(*phoneBtn).OnClick.Add(this,
                                                   [](Node*) { TipManager::Instance->ShowMessagePanel(); });
  EventTriggerListener::Get(topImage->node()).OnClick.Add(this, [this](Node*) {
    if (topImage->overridePicture) GuiManager::Instance->Open("ImageShowGui", {topImage->overridePicture});
  });
}

void PlaceInfoMainView::SetPlace(const SharedPlace& place, int exploreId, Scope& showing) {
  bool timed = !place->place_time.empty();  // the fee belongs to the visit
  show(*place,
       {{"浏览时长：", place->place_time},
        {"景区费用：", timed ? fmt::format(GeneralText::PriceFormat, place->ticket_price) : ""},
        {"开放时间：", place->open_time},
        {"地        址：", place->address}},
       showing);
  audio->node().SetActive(!place->audio.empty());
  if (!place->audio.empty()) audio->SetData(place->audio, exploreId, place->id, 1, false, false);
  showArticle("", showing);
}

void PlaceInfoMainView::SetPublicPlace(const SharedPublicPlace& place, Scope& showing) {
  show(*place,
       {{"类        别：", place->classification},
        {"客  单  价：", place->price},
        {"开放时间：", place->open_time},
        {"地        址：", place->address}},
       showing);
  HideSomeGo();
  showArticle(place->image_text_json, showing);
}

void PlaceInfoMainView::showArticle(const std::string& file, Scope& showing) {
  noteView->node().SetActive(!file.empty());
  noArticle->Hide();
  noArticle->Retry = {this, [this, file, &showing] { noteView->Show(showing, file, false, noArticle); }};
  if (!file.empty()) noArticle->Retry();
}

void PlaceInfoMainView::show(const auto& place, std::vector<Fact> facts, Scope& showing) {
  placeNameText->SetText(place.name);
  introText->SetText(place.intro);
  introText->node().SetActive(!place.intro.empty());
  labels->Fill(place.Labels(), &ShowLabel);
  labels->node().SetActive(!place.Labels().empty());
  for (int i = 0; i < std::ssize(hots); ++i) hots[i]->material = i < place.hot ? nullptr : grayMat;
  std::erase_if(facts, [](auto& fact) { return fact.Text.empty(); });
  infos->Fill(facts, [](const Fact& fact, Node& row) {
    row.Child(0)->Get<Label>()->SetText(fact.Caption);
    row.Child(1)->Get<Label>()->SetText(fact.Text);
  });
  infos->node().SetActive(!facts.empty());
  phoneBtn->SetActive(!place.phone.empty());
  Part<Label>(*phoneBtn, "Note").SetText(place.phone);
  topImage->overridePicture = nullptr;
  cachedTextures_.Show(showing, place.details_image_name, topImage, 750);
}

void PlaceInfoMainView::HideSomeGo() {
  for (auto& part : unNeedGos) part->SetActive(false);
}

void PlaceInfoMainView::ShowLabel(const std::string& label, Node& row) {
  row.GetBelow<Label>()[0]->SetText(label);
}

void PlaceInfoMainView::SetCard(const std::optional<std::vector<SharedFigure>>& figures) {
  cardArea->SetActive(figures && !figures->empty());
  cards->Fill(figures, &PdExploreFigureItem::Show);
}

}  // namespace citywalk
