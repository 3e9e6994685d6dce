#pragma once
#include "app/town/area/lbs_service.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_component.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// A city that can be chosen. Its layout may have another look for the current one.
class ChangeCityItem : public BaseComponent {
 public:
  void InitData(const Args& city, Scope& filling);
  void Mark(const SharedCity& current);
  void OnPointerClick();
  Callback<SharedCity> OnChoose;

 private:
  Ref<Label> text, chosenText;
  Ref<Node> chosen;
  Ref<RawImage> picture;
  FIELDS(ChangeCityItem, BaseComponent, text, chosenText, chosen, picture)
  Texture2DCacheTools::Names pictures_;
  SharedCity cityCodeInfo_;
};

}  // namespace citywalk
