#include "backend/twins.hpp"

namespace citywalk::backend {
namespace {

struct Twin {
  std::string_view File;  // of data/
  const char *First, *Second;
};
constexpr Twin kTwins[] = {
    {"awards/coupons", "big_icon", "small_icon"},
    {"awards/kinds", "image", "award_bg_image"},
    {"awards/owned", "image", "award_bg_image"},
    {"figure/cards", "id", "listorder"},
    {"figure/cards", "explain", "brief"},
    {"figure/cards", "figure_label", "tag"},
    {"figure/cards", "un_name", "un_name_ar"},
    {"figure/cards", "un_collect", "un_collect_ar"},
    {"figure/cards", "un_image", "un_image_ar"},
    {"figure/cards", "un_image", "image_uninfo"},
    {"goods/all", "name", "title"},
    {"goods/all", "price", "sale_price"},
    {"goods/all", "sale_price", "min_price"},
    {"goods/variants", "id", "goods_id"},
    {"level/get-level-names", "level_icon", "mine_level_icon"},
    {"level/get-user-level-data", "level_icon", "mine_level_icon"},
    {"line/my-lines", "id", "travel_package_id"},
    {"line/my-lines", "id", "user_package_item_id"},
    {"line/my-lines", "id", "user_travel_package_id"},
    {"orders/purchased", "parent_id", "parent_goods_id"},
    {"place/get-place-list", "image_name", "details_image_name"},
    {"place/get-place-togethers", "pos_in_unity_map", "next_pos_in_unity_map"},
    {"place/get-public-places", "image_name", "details_image_name"},
    {"route/get-route-explore-together", "pos_in_unity_map", "next_pos_in_unity_map"},
};

}  // namespace

void FillTwins(std::string_view file, boost::json::value& records) {
  if (!records.is_array()) return;
  for (auto& twin : kTwins) {
    if (!file.ends_with(twin.File)) continue;  // the sample's visitor has some in a folder apart
    for (auto& each : records.get_array()) {
      auto* record = each.if_object();
      if (!record || record->contains(twin.Second)) continue;
      if (auto* first = record->if_contains(twin.First)) {
        boost::json::value same = *first;
        record->emplace(twin.Second, std::move(same));
      }
    }
  }
}

}  // namespace citywalk::backend
