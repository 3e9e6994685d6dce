#include "backend/topics/lines.hpp"
#include "backend/topics/places.hpp"
#include "backend/topics/wallet.hpp"

namespace citywalk::backend {
namespace {

json::value Guide(Call& call, const json::object& of) {
  auto* id = of.if_contains("guide");
  return id ? json::value(Find(call.Data("talent/guides"), "id", Text(*id))) : json::value();
}

// The tours that a city offers.
json::array Packages(Call& call) {
  json::array found;
  for (auto& each : call.Data("goods/all").as_array()) {
    json::object package = each.as_object();
    if (Text(package.at("type")) != "1" || Text(package.at("city")) != call["city"]) continue;
    package["talent"] = Guide(call, package);
    package.emplace("sale_num", 0);  // nobody has bought a new one
    if (auto* supplier = package.if_contains("supplier")) *supplier = {{"id", 1}, {"name", *supplier}};
    found.push_back(std::move(package));
  }
  constexpr int kBySales = 1;
  if (call.Number("sort") == kBySales)
    std::ranges::sort(found, std::greater(), [](auto& one) { return Number(one.at("sale_num")); });
  return call.Page(found);
}

// Where each of them is to be had.
void TellStores(Call& call, json::value& goods) {
  for (auto& each : goods.as_array()) {
    json::object& good = each.as_object();
    if (!good.contains("place")) continue;
    auto& place = PlaceOf(call, good);
    good["store"] = {{"id", place.at("id")},
                     {"name", place.at("name")},
                     {"address", Text(place.at("name")) + "，" + Text(place.at("address"))},
                     {"public_place_id", place.at("id")}};
    good.erase("place");
  }
}

// Of a package, or one by its own id.
json::array Variants(Call& call) {
  json::array found;
  for (auto& variant : call.Data("goods/variants").as_array())
    for (auto* key : {"package", "id"})
      if (Text(variant.at(key)) == call["travel_package_id"]) found.push_back(variant);
  for (auto& variant : found)
    for (auto& part : variant.at("list").as_array()) TellStores(call, part.at("goods"));
  return found;
}

// Where its line is begun
void TellStart(Call& call, json::object& record) {
  for (auto& mine : call.Mine("line/my-lines").as_array()) {
    bool its = Text(mine.at("user_travel_package_id")) == Text(record.at("id"));
    if (!its || !IsFirstStart(call, mine.as_object())) continue;
    record["user_line_id"] = mine.at("user_line_id");
    if (auto* start = record.if_contains("start_point_info")) start->as_object()["name"] = mine.at("start");
  }
}

json::array Purchased(Call& call) {
  json::array records = call.Page(StillSold(call, "orders/purchased", "/parent_id"));
  for (auto& each : records) {
    json::object& record = each.as_object();
    json::array days = record.at("days").as_array();
    record["start_time"] = call.Date(Number(days.at(0)));
    record["end_time"] = call.Date(Number(days.at(1)));
    record["talent_info"] = Guide(call, record);
    TellStart(call, record);
    for (auto& item : record.at("user_package_items").as_array())
      if (auto* coupon = item.as_object().if_contains("coupon")) TellStores(call, coupon->at("coupon_goods"));
    auto& package = Find(call.Data("goods/all"), "id", Text(record.at("parent_id")));
    for (auto* same : {"city", "name"}) record[same] = package.at(same);
    record["travel_package_name"] = package.at("name");
  }
  return records;
}

json::array Codes(Call& call) {
  const std::string& id = call["user_package_item_id"];
  for (auto& record : call.Mine("orders/purchased").as_array())
    for (auto& item : record.at("user_package_items").as_array())
      if (Text(item.at("user_package_item_id")) == id)
        return {{{"name", "使用码"},
                 {"code", fmt::format("ZX{:0>4}{:04}", id, (std::stoi(id) * 7919) % 10000)},
                 {"is_use", item.at("is_use") == 1}}};
  return {};
}

// `name` tells which row of the page they are for.
json::array Banners(Call& call) {
  json::array banners = call.Matching(call.Data("slide/banner"));
  RemoveIf(banners, [&](auto& banner) { return call.Has("name") != banner.as_object().contains("name"); });
  return banners;
}

const Requests packages{
    {"/slide/banner", Banners},
    {"/guided-tour/package-list", Packages},
    {"/guided-tour/get-middle-package-tour-detail", Variants},
    {"/guided-tour/already-purchased", Purchased},
    {"/guided-tour/code-details", Codes},
    {"/talent/detail", OneOf("talent/guides", "id")},
};

}  // namespace
}  // namespace citywalk::backend
