#pragma once
#include "app/shop/records/master_info.hpp"
#include "app/shop/records/user_package_item.hpp"
#include "app/town/lines/line_info.hpp"

namespace citywalk {

// A package that the visitor has bought.
struct PackageTourRecordDto {
  int id = 0;  // of the visitor's own copy
  int user_line_id = 0, travel_package_id = 0;
  int city = 0, scenic_id = 0;
  int parent_id = 0;  // of the package that it is a variant of
  std::optional<StartPointInfo> start_point_info;
  std::optional<int> parent_goods_id;
  int big_id = 0, tourism_line_id = 0;
  std::string travel_package_name;
  int count = 0;
  std::optional<ServerDate> start_time, end_time;  // while it can be used
  int status = 0;
  std::vector<UserPackageItem> user_package_items;
  bool isTop = false;  // its line is the chosen one
  bool is_support_custom = false;
  SharedMaster talent_info;
  int min_player_num = 0, max_player_num = 0;

  int Parent_goods_id() const { return parent_goods_id.value_or(0); }
  int used_count() const;
  const UserPackageItem* UnUseMemberItem() const;
};
BOOST_DESCRIBE_STRUCT(PackageTourRecordDto, (),
                      (id, user_line_id, travel_package_id, city, scenic_id, parent_id, start_point_info,
                       parent_goods_id, big_id, tourism_line_id, travel_package_name, count, start_time,
                       end_time, status, user_package_items, is_support_custom, talent_info, min_player_num,
                       max_player_num))
using SharedRecord = std::shared_ptr<PackageTourRecordDto>;

}  // namespace citywalk
