#include "backend/topics/wallet.hpp"

namespace citywalk::backend {
namespace {

constexpr const char* kFood = "3";  // among the kinds of goods

// A dish as its page and the lists show it
json::object Dish(Call& call, const json::object& goods) {
  json::object dish = Find(call.Data("food/dishes"), "id", Text(goods.at("id")));
  for (auto* same : {"name", "city", "image", "tag", "sale_num", "is_recom", "is_hot"})
    dish[same] = goods.at(same);
  dish["price"] = dish["sale_price"] = goods.at("sale_price");
  dish["stock"] = call.Ours("food/stock").at(Text(dish["id"]));
  dish["category_name"] = Find(call.Data("index/category-list"), "id", Text(dish["cate_id"])).at("name");
  return dish;
}

json::array Dishes(Call& call) {
  enum Sort { kBySales = 1, kByRating = 4 };
  json::array found;
  for (auto& goods : call.Data("goods/all").as_array()) {
    if (Text(goods.at("type")) != kFood || Text(goods.at("city")) != call["city"]) continue;
    json::object dish = Dish(call, goods.as_object());
    auto fits = [&](const char* sent, const char* field) {
      return call.Number(sent) <= 0 || Text(dish[field]) == call[sent];
    };
    if (fits("cate_id", "cate_id") && fits("scenic", "scenic_id")) found.push_back(std::move(dish));
  }
  const char* key = call.Number("sort") == kBySales    ? "sale_num"
                    : call.Number("sort") == kByRating ? "is_recom"
                                                       : "";
  if (*key)
    std::ranges::sort(found, [&](auto& a, auto& b) {
      return a.at(key).template to_number<int>() > b.at(key).template to_number<int>();
    });
  return call.Page(found);
}

json::object Detail(Call& call) {
  json::object dish = Dish(call, Find(call.Data("goods/all"), "id", call["goods_id"]));
  int comments = 0;
  for (auto& each : call.Ours("goods/comments").as_array())
    comments += Text(each.at("goods_id")) == call["goods_id"];
  dish["comment_num"] = std::to_string(comments);
  dish["is_user_favorite"] = false;
  if (call.User())
    for (auto& each : call.Mine("favorites").as_array())
      if (Text(each.at("id_value")) == call["goods_id"]) dish["is_user_favorite"] = true;
  return dish;
}

// A voucher that the user owns
json::object Voucher(Call& call, json::object voucher) {
  auto& goods = Find(call.Data("goods/all"), "id", Text(voucher["goods_id"]));
  voucher["uid"] = call.User();
  voucher["start_time"] = call.Date(voucher["days"].at(0).to_number<int>());
  voucher["end_time"] = call.Date(voucher["days"].at(1).to_number<int>());
  voucher["order_money"] = goods.at("sale_price");
  voucher["goods"] = {{"id", voucher["id"]},
                      {"goods_id", voucher["goods_id"]},
                      {"goods_name", goods.at("name")},
                      {"num", voucher["num"]},
                      {"goods_img", goods.at("image")}};
  voucher.erase("days");
  return voucher;
}

json::array Vouchers(Call& call) {
  json::array page = call.Page(call.Matching(call.Mine("food/owned")));
  for (auto& voucher : page) voucher = Voucher(call, std::move(voucher.as_object()));
  return page;
}

const Requests food{
    {"/food/food-list", Dishes},
    {"/food/food-detail", Detail},
    {"/food/get-user-food-list", Vouchers},
    {"/food/get-user-food-detail",
     [](Call& call) { return Voucher(call, Find(call.Mine("food/owned"), "id", call["id"])); }},
};

}  // namespace

void TakeStock(Call& call, const json::value& goods, int number) {
  auto* left = call.Ours("food/stock").as_object().if_contains(Text(goods));
  if (!left) return;
  int after = left->to_number<int>() - number;
  if (after < 0) throw Refused{"库存不足"};
  *left = after;
}

}  // namespace citywalk::backend
