#include "app/guide/pages/site_info_gui.hpp"

#include "app/town/lines/line_service.hpp"
#include "framework/screens/gui_header.hpp"
#include "framework/text/digit_to_chn_text.hpp"

namespace citywalk {
HOST_COMPONENT(SiteInfoGui);

void SiteInfoGui::Init() {
  BaseGui::Init();
  scroll->onValueChanged.Add(this, [this](glm::vec2) { Header->ShowOver(*scroll, data_->name); });
  OnClick("OpenBtn", {this, [this] { openMiddle(!middleView->ActiveSelf()); }});
}

// The line knows more of its station than whoever opens the page.
void SiteInfoGui::SetArgs() {
  data_ = args.Need<SharedSite>(0);
  if (auto known = LineService::Instance->GetLineSiteDetail(data_->tourism_site_id)) data_ = known;
}

Task<> SiteInfoGui::OnInitDataStart(Scope& opening) {
  constexpr int kHeight = 500;
  if (!IsOpened) scroll->content->SetAnchoredPosition({0, 0});
  Header->ShowOver(*scroll, data_->name);
  Texture2DCacheTools::DrawImage(opening, data_->image, topImage, cachedTextures_, 0, kHeight);
  numStr->SetText(fmt::format("第{}站", DigitToChnText::Convert(std::to_string(data_->orderTitle), false)));
  siteName->SetText(data_->name);
  siteName->color = data_->is_complete ? done : open;
  complete->SetActive(data_->is_complete);
  isServer->SetActive(data_->is_service);
  intro->SetText(data_->intro);
  showLabels();
  co_await BaseGui::OnInitDataStart(opening);
}

void SiteInfoGui::showLabels() {
  StationLabels labels = StationLabels::Of(*data_);
  for (auto& [list, shown] : {std::pair(arList, labels.Explorations),
                              {starList, labels.Stars},
                              {placeList, labels.Places},
                              {serverList, labels.Services}}) {
    list->Fill(shown, &RouteStationNoticeLabelItem::Show);
    list->node().SetActive(!shown.empty());
  }
  around->SetActive(!labels.Places.empty() || !labels.Services.empty());
  openMiddle(true);
}

void SiteInfoGui::openMiddle(bool open) {
  middleView->SetActive(open);
  arrow->SetRotation(open ? 180 : 0);
}

}  // namespace citywalk
