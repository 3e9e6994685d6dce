#pragma once
#include "app/shop/records/master_info.hpp"
#include "app/town/lines/line_info.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// Who guides the visitor through a package, and where it begins. A tap opens the guide's page.
class PackageItinerariesView : public Component {
 public:
  void SetData(const SharedMaster& guide, const std::optional<StartPointInfo>& start, Scope& filling);

  void OnCreate() override;

 private:
  Ref<Label> NameText, MasterNameText, txtSiteName;
  Ref<RawImage> MasterIcon;
  Ref<Node> Guide, Start;
  FIELDS(PackageItinerariesView, Component, NameText, MasterNameText, txtSiteName, MasterIcon, Guide, Start)
  int masterId_ = 0;
  Texture2DCacheTools::Names pictures_;
};

}  // namespace citywalk
