#include "app/shop/food/my_food_item.hpp"

#include "framework/text/date_utils.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {
HOST_COMPONENT(MyFoodItem);

void MyFoodItem::SetFood(const SharedMyFood& food, Scope& filling) {
  bool dated = food->start_time && food->end_time;
  timeText->SetText(dated ? fmt::format(GeneralText::Package_EffectiveTimeFormat3,
                                        DateUtils::Text(*food->start_time), DateUtils::Text(*food->end_time))
                          : "");
  statusText->SetText(EnumExtension::GetDescription(food->status));
  fromText->SetText(EnumExtension::GetDescription(food->order_status));
  codeText->SetText("券码 " + food->code);
  nameText->SetText(food->goods.goods_name);
  Texture2DCacheTools::CleanTexture(cachedTextures_);
  Texture2DCacheTools::DrawImage(filling, food->goods.goods_img, icon, cachedTextures_, 130, 130);
}

}  // namespace citywalk
