#include "app/lines/authoring/map_line_site.hpp"

#include "app/lines/authoring/map_line_ctr.hpp"
#include "app/town/area/map_pos_service.hpp"

namespace citywalk {
HOST_COMPONENT(MapLineSite);

void MapLineSite::Show(const SharedSite& site) {
  site_ = site;
  NumText->SetText(std::to_string(SiteId()));
  Pixel = TwoNumbers(site->PosInMapUI()).value_or(glm::dvec2(0));
}

void MapLineSite::OnPointerDown(const PointerEvent& event) {
  MapLineCtr& editor = *MapLineCtr::Instance;
  event.Button == PointerButton::Right ? editor.DeleteSite(SiteId()) : editor.ShowPosition(site_);
}

void MapLineSite::OnBeginDrag(const PointerEvent& event) {
  if (MapLineCtr::Instance->Drawing()) MapPin::OnBeginDrag(event);
}

void MapLineSite::OnDrag(const PointerEvent& event) {
  if (!MapLineCtr::Instance->Drawing()) return;
  MapPin::OnDrag(event);
  MapLineCtr::Instance->MoveSite(SiteId(), Pixel);
}

void MapLineSite::OnEndDrag(const PointerEvent&) { MapLineCtr::Instance->RefreshLine(); }

}  // namespace citywalk
