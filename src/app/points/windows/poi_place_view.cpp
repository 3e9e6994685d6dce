#include "app/points/windows/poi_place_view.hpp"

#include "app/places/page/place_info_gui.hpp"
#include "framework/developer/debugger.hpp"
#include "framework/kernel/account.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(PoiPlaceView);

namespace {

// What the chip beside the name says.
std::string KindOf(const PublicPlaceDto& point) {
  switch (point.type) {
    case PublicPlaceType::Steamer:
    case PublicPlaceType::Gateway:
    case PublicPlaceType::Bus:
    case PublicPlaceType::Subway:
      return point.labels;
    case PublicPlaceType::Hot:
      return "特色";
    case PublicPlaceType::Cate:
      return "美食";
    case PublicPlaceType::Accommodation:
      return "住宿";
    case PublicPlaceType::Service:
      return "服务点";
    default:
      return "";
  }
}

}  // namespace

void PoiPlaceView::Init() {
  PoiBaseView::Init();
  Instance = this;
  onClick(node(), {this, &PoiPlaceView::openPage});
}

bool PoiPlaceView::fill(const Args& record, Scope& shown) {
  bool sight = PlaceType == PlaceType::Place;
  placeDto_ = sight ? record.Get<SharedPlace>(0) : nullptr;
  publicPlace_ = sight ? nullptr : record.Get<SharedPublicPlace>(0);
  if (placeDto_) show(shown, *placeDto_, "景点");
  if (publicPlace_) show(shown, *publicPlace_, KindOf(*publicPlace_));
  bool tall = PlaceType == PlaceType::Service;  // its marker
  node().SetAnchoredPosition({0, tall ? 313 : 220});
  return placeDto_ || publicPlace_;
}

void PoiPlaceView::show(Scope& shown, const auto& record, const std::string& kindText) {
  infoWinType_ = record.point_info_win_type;
  placeName->SetText(record.name);
  kind->SetActive(!kindText.empty());
  typeLable->SetText(kindText);
  placeIntroduction->SetText(record.intro);
  if (record.intro.empty()) Debugger::LogWarning("{} {} has no introduction", record.id, record.name);
  placeImage->node().SetActive(!record.image_name.empty());
  cachedTextures_.Show(shown, record.image_name, placeImage, 400);
  more->SetActive(!page().empty());
  aim({.Point = &record, .Name = record.name, .Id = record.id});
}

std::string PoiPlaceView::page() const {
  return infoWinType_ == PointInfoWinType::Info                   ? "PlaceInfoGui"
         : infoWinType_ == PointInfoWinType::Note && publicPlace_ ? "NoteGui"
                                                                  : "";
}

void PoiPlaceView::openPage() {
  std::string name = page();
  if (name.empty() || account().IsVisitor(true)) return;
  if (NoneClick) return;
  if (name == "NoteGui")
    GuiManager::Instance->Open(name, {publicPlace_->name, publicPlace_->image_text_json});
  else
    GuiManager::Instance->Open(name, {placeDto_ ? PlaceInfoGuiType::Place : PlaceInfoGuiType::PublicPlace,
                                      placeDto_ ? placeDto_->id : publicPlace_->id});
}

}  // namespace citywalk
