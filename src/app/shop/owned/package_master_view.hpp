#pragma once
#include "app/shop/records/master_info.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// The card of a guide: who they are and what they have to tell.
class PackageMasterView : public Component {
 public:
  void SetData(const SharedMaster& guide);
  void ClearData();

 private:
  Ref<Label> TitleText, InfoText, ContentTitleText, ContentText;
  Ref<RawImage> Portrait;
  FIELDS(PackageMasterView, Component, TitleText, InfoText, ContentTitleText, ContentText, Portrait)
  Texture2DCacheTools::Names pictures_;
  Scope showing_{*this};
};

}  // namespace citywalk
