#pragma once
#include "app/lines/authoring/map_pin.hpp"
#include "app/town/lines/line_info.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// A station of the line that is drawn.
class MapLineSite : public MapPin, public PointerHandler {
 public:
  void Show(const SharedSite& site);
  int SiteId() const { return site_->tourism_site_id; }

  void OnPointerDown(const PointerEvent& event) override;  // the right button deletes
  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent& event) override;

 private:
  Ref<Label> NumText;
  FIELDS(MapLineSite, MapPin, NumText)
  SharedSite site_;
};

}  // namespace citywalk
