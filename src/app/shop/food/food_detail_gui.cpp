#include "app/shop/food/food_detail_gui.hpp"

#include "app/account/user_service.hpp"
#include "app/mine/share/third_share_gui.hpp"
#include "app/shop/detail/package_comment_item.hpp"
#include "app/shop/food/fine_food_ctrl.hpp"
#include "app/shop/food/fine_food_order_gui.hpp"
#include "app/shop/service/self_guide_tour_service.hpp"
#include "assets/asset_cache_service.hpp"
#include "framework/device/capture_screens.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/text/general_text.hpp"
#include "framework/utils/utils.hpp"

namespace citywalk {
HOST_COMPONENT(FoodDetailGui);

void FoodDetailGui::Init() {
  BaseGui::Init();
  table->MaxLoadDataNum = 15;
  OnClick("PhoneBtn", [] { TipManager::Instance->ShowMessagePanel(); });
  OnClick("BuyBtn", {this, &FoodDetailGui::buy});
  OnClick("CollectBtn", {this, &FoodDetailGui::collect});
  OnClick("PhotoStr",
          {this, [this] { TipManager::Instance->ShowPhone(AdvancedPhone{foodDetail.store_contact}); }});
  OnClick("NoticeBtn", {this, [this] { noticeView->SetActive(true); }});
  OnClick("NoticeView", {this, [this] { noticeView->SetActive(false); }});
  OnClick("ShareBtn", {this, &FoodDetailGui::share});
  shareBtn->SetActive(Core::ReShareUI);
  AddObserver(NotificationName::FineFood_HasNoStock, {this, [this](const Args&) { showStock(false); }});
}

Task<> FoodDetailGui::OnInitDataStart(Scope& opening) {
  foodDetail = co_await SelfGuideTourService::Instance->GetFoodDetailById(args.Need<int>(0));
  if (foodDetail.id == 0) throw std::runtime_error("nobody knows this dish");
  show();
  table->Show([id = std::to_string(foodDetail.id)](
                  int page, int limit) { return UserService::Instance->GetPackageComments(id, page, limit); },
              &PackageCommentItem::SetData);
  co_await BaseGui::OnInitDataStart(opening);
}

void FoodDetailGui::show() {
  const FoodDetailDto& food = foodDetail;
  carouseItem->InitCarousel(750, 500, food.gallery);
  collectBtn->SetIsOnSilently(food.is_user_favorite);
  buySumLable->SetText(fmt::format("<color=#FFD237>{}</color>人已玩", Utils::MoreNumber(food.sale_num)));
  category->SetText(food.category_name);
  comment->SetText(fmt::format("评价({})", food.comment_num));
  foodName->SetText(food.name);
  labels->Fill(food.tag, [](const std::string& tag, citywalk::Node& chip) {
    chip.Find("Text")->Get<Label>()->SetText(tag);
  });
  storeName->SetText(food.store_name);
  adressName->SetText(food.store_address);
  openTime->SetText(food.store_opening_hours);
  detailContent->SetText(food.desc);
  ruleContent->SetText(food.use_rule);
  buyMoney->SetText(fmt::format(GeneralText::PriceFormat1, fmt::format("{:.7g}", food.price)));
  oldMoney->SetText(fmt::format("门市价 ¥{:.7g}", food.market_price));
  noticeView->SetActive(false);
  notice->Show(food.purchase_note.empty() ? std::vector<std::string>() : std::vector{food.purchase_note});
  showStock(food.stock > 0);
}

void FoodDetailGui::showStock(bool any) {
  buyBtn->SetActive(foodDetail.is_sale && any);
  unBuyBtn->SetActive(!foodDetail.is_sale);
  noStockBtn->SetActive(foodDetail.is_sale && !any);
}

void FoodDetailGui::buy() {
  if (UserService::Instance->IsVisitor(true)) return;
  GuiManager::Instance->Open<FineFoodOrderGui>({FoodOrderDto{.id = foodDetail.id,
                                                             .name = foodDetail.name,
                                                             .image = foodDetail.image,
                                                             .price = foodDetail.price,
                                                             .maxNum = foodDetail.stock}});
}

// The heart tells what the server has stored.
Task<> FoodDetailGui::collect() {
  bool wanted = !foodDetail.is_user_favorite;
  if (!UserService::Instance->IsVisitor(true) &&
      co_await FineFoodCtrl::Instance->CollectFood(foodDetail.id, wanted))
    foodDetail.is_user_favorite = wanted;
  collectBtn->SetIsOnSilently(foodDetail.is_user_favorite);
}

Task<> FoodDetailGui::share() {
  if (foodDetail.gallery.empty()) co_return;
  SharedPicture picture =
      co_await AssetCacheService::Instance->LoadTexture2DFromServerlim(foodDetail.gallery.front());
  if (!picture) co_return;
  co_await ThirdShareGui::Share(node(), {SharePlatform::WeChat},
                                {.contentType = ShareContentType::MiniProgram,
                                 .text = APP_NAME,
                                 .title = foodDetail.name,
                                 .url = GeneralText::DownloadURL(),
                                 .imagePath = CaptureScreens::Keep(picture, GeneralText::ShareName),
                                 .wxminiPath = fmt::format("/pages/foods/info?id={}", foodDetail.id)});
}

}  // namespace citywalk
