#pragma once
#include "app/shop/records/food_dto.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// A food voucher that the visitor owns.
class MyFoodItem : public Component {
 public:
  void SetFood(const SharedMyFood& food, Scope& filling);

 private:
  Ref<Label> nameText, timeText, statusText, fromText, codeText;
  Ref<Image> icon;
  FIELDS(MyFoodItem, Component, nameText, timeText, statusText, fromText, codeText, icon)
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
