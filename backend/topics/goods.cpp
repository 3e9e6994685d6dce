#include "backend/topics/wallet.hpp"

namespace citywalk::backend {
namespace {

json::array Search(Call& call) {
  const std::string& word = call["keyword"];
  std::string type = std::to_string(call.Number("type") + 1);  // goods count their kinds from 1
  std::map<std::string, json::array> by_city;
  for (auto& one : call.Data("goods/all").as_array()) {
    std::string words = Text(one.at("name"));
    for (auto& tag : one.at("tag").as_array()) words += "、" + Text(tag);
    if (words.find(word) != words.npos && Text(one.at("type")) == type)
      by_city[Text(one.at("city"))].push_back(one);
  }

  if (call.User() && !word.empty()) {
    auto& words = call.Mine("search/words").as_object()[call["type"]];
    if (words.is_null()) words.emplace_array();
    RemoveIf(words.get_array(), [&](auto& old) { return old == json::value(word); });
    words.get_array().push_back(json::value(word));
  }
  json::array groups;
  for (auto& [city, found] : by_city)
    groups.push_back({{"city_name", Find(call.Data("china-area/get-city-list"), "code", city).at("name")},
                      {"list", std::move(found)}});
  return groups;
}

json::object SearchStart(Call& call) {
  json::object start = Find(call.Data("search/start"), "type", call["type"]);
  if (call.User())
    if (auto* words = call.Mine("search/words").as_object().if_contains(call["type"]))
      start["history_searchword"] = *words;
  return start;
}

json::array Favorites(Call& call) {
  json::array favorites = call.Page(call.Matching(StillSold(call, "favorites", "/id_value")));
  for (auto& each : favorites)
    each.as_object()["info"] = Find(call.Data("goods/all"), "id", Text(each.at("id_value")));
  return favorites;
}

bool AddFavorite(Call& call) {
  auto& favorites = call.Mine("favorites");
  int id = call.Number("id");
  Find(call.Data("goods/all"), "id", call["id"]);  // refuses what isn't sold
  if (FindIfThere(favorites, "id_value", call["id"])) return true;
  favorites.as_array().push_back(
      {{"id", NextId(favorites)}, {"id_value", id}, {"type", call.Number("type")}});
  return true;
}

bool RemoveFavorites(Call& call) {
  std::string ids = "," + call["id"] + ",";
  RemoveIf(call.Mine("favorites").as_array(),
           [&](auto& each) { return ids.find("," + Text(each.at("id_value")) + ",") != ids.npos; });
  return true;
}

const Requests goods{
    {"/index/search-init", SearchStart},
    {"/index/search", Search},
    {"/index/search-word-del", [](Call& call) { call.Mine("search/words").as_object().erase(call["type"]); }},
    {"/user-favorite/index", Favorites},
    {"/user-favorite/add", AddFavorite},
    {"/user-favorite/del", RemoveFavorites},
};

}  // namespace

json::array StillSold(Call& call, const char* file, const char* goods) {
  json::array mine = call.Mine(file).as_array();
  RemoveIf(mine, [&](auto& each) {
    return !FindIfThere(call.Data("goods/all"), "id", Text(each.at_pointer(goods)));
  });
  return mine;
}

}  // namespace citywalk::backend
