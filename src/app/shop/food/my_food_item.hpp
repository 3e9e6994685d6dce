#pragma once
#include "app/shop/records/food_dto.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// A food voucher of the visitor, among what can still be used.
class MyFoodItem : public Component {
 public:
  void SetFood(const SharedMyFood& food, Scope& filling);

 private:
  Ref<Label> nameText, timeText, statusText, fromText, codeText;
  Ref<RawImage> icon;
  Ref<Node> useBtnGo, btnViewGo;
  FIELDS(MyFoodItem, Component, nameText, timeText, statusText, fromText, codeText, icon, useBtnGo, btnViewGo)
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
