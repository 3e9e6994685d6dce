#include "app/shop/food/my_food_item.hpp"

#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/text/date_utils.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {
HOST_COMPONENT(MyFoodItem);

void MyFoodItem::SetFood(const SharedMyFood& food, Scope& filling) {
  auto day = [](auto& date) { return date ? DateUtils::Text(*date) : "—"; };
  timeText->SetText(
      fmt::format(GeneralText::Package_EffectiveTimeFormat3, day(food->start_time), day(food->end_time)));
  statusText->SetText(EnumExtension::GetDescription(food->status));
  fromText->SetText(EnumExtension::GetDescription(food->order_status));
  nameText->SetText(food->goods.goods_name);
  codeText->SetText("券码 " + food->code);
  for (auto& button : {useBtnGo, btnViewGo}) button->SetActive(food->status == FoodStatus::Booked);
  OnRowTap(*this, *useBtnGo, [id = food->id, code = food->code] {
    GuiManager::Instance->Open("FoodCodeGui", {id, code});
  });
  cachedTextures_.Show(filling, food->goods.goods_img, icon, 130, 130);
  OnRowTap(*this, node(), [id = food->goods.goods_id] { GuiManager::Instance->Open("FoodDetailGui", {id}); });
}

}  // namespace citywalk
