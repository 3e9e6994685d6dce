#pragma once
#include "app/town/records/point_dto.hpp"
#include "framework/text/comma_list.hpp"
#include "records/places.hpp"

namespace citywalk {

// A sight of the current area.
struct PlaceDto : PointBaseDto {
  int id = 0;
  std::string name, intro, open_time;
  std::string image_name;          // on the map
  std::string details_image_name;  // on its page
  std::string ar_details_image_name, ar_interaction;
  int place_grade = 0;
  std::string together;  // ids of the groups that it is drawn in, with commas; "0" or empty: in none
  std::string brief;
  std::string audio;
  bool popular = false, is_complete = false;
  std::string ticket_cover;
  int ticket_price = 0;  // yuan
  std::string address, phone, place_time;
  int hot = 0;
  std::string labels;
  PoiWinType poi_win_type{};
  PointInfoWinType point_info_win_type{};
  int explore_id = 0;  // the exploration point here

  std::vector<std::string> Labels() const { return SplitAtCommas(labels); }
  bool IsShow() const;  // on the floor that the map shows
};
BOOST_DESCRIBE_STRUCT(PlaceDto, (PointBaseDto),
                      (id, name, intro, open_time, image_name, details_image_name, ar_details_image_name,
                       ar_interaction, place_grade, together, brief, audio, popular, is_complete,
                       ticket_cover, ticket_price, address, phone, place_time, hot, labels, poi_win_type,
                       point_info_win_type, explore_id))
using SharedPlace = std::shared_ptr<PlaceDto>;
using PlaceList = std::vector<SharedPlace>;

// Points that one marker stands for on a level of the map: sights, or exploration points.
struct TogetherDto {
  int id = 0;
  std::string name;
  int layer = 0;                      // the level, counted from 1
  std::string pos_in_unity_map;       // "longitude,latitude"
  int next_scale_lvl = 0;             // the level that a tap leads to, counted from 1
  std::string next_pos_in_unity_map;  // and the place; empty: this one

  std::string PosInMapUI() const;
  std::string nextPosInMapUI() const;
};
BOOST_DESCRIBE_STRUCT(TogetherDto, (),
                      (id, name, layer, pos_in_unity_map, next_scale_lvl, next_pos_in_unity_map))
using PlaceTogetherDto = TogetherDto;
using PlaceTogetherList = std::vector<std::shared_ptr<PlaceTogetherDto>>;

// Which exploration point is at which sight.
struct PlaceExploreDto {
  int place_id = 0, explore_id = 0;
  std::string intro;
};
BOOST_DESCRIBE_STRUCT(PlaceExploreDto, (), (place_id, explore_id, intro))

// The kinds of service points, as the server numbers them.
enum class PublicPlaceType {
  None = 0,
  Toilet = 1,
  Steamer = 2,
  Hot = 7,
  Cate = 8,
  Accommodation = 9,
  Service = 14,
  Gateway = 15,
  Bus = 16,
  Subway = 17
};

// A service point: a toilet, a pier, a gate, food, a bed.
struct PublicPlaceDto : PointBaseDto {
  int id = 0;
  std::string name;
  PublicPlaceType type{};
  std::string address, intro;
  std::string image_name;          // on the map
  std::string details_image_name;  // on its page
  std::string ar_details_image_name, open_time, tips;
  std::string image_text_json;  // its page of pictures and texts
  int hot = 0;
  std::string labels, price, classification, phone;
  PoiWinType poi_win_type{};
  PointInfoWinType point_info_win_type{};
  PlaceType placeType{};  // that the map shows it under; the map sets it

  std::vector<std::string> Labels() const { return SplitAtCommas(labels); }
  bool IsShow() const;  // on the floor that the visitor is on
};
BOOST_DESCRIBE_STRUCT(PublicPlaceDto, (PointBaseDto),
                      (id, name, type, address, intro, image_name, details_image_name, ar_details_image_name,
                       open_time, tips, image_text_json, hot, labels, price, classification, phone,
                       poi_win_type, point_info_win_type, placeType))
using SharedPublicPlace = std::shared_ptr<PublicPlaceDto>;
using PublicPlaceList = std::vector<SharedPublicPlace>;

}  // namespace citywalk
