#pragma once
#include "app/town/records/place_dto.hpp"

namespace citywalk {

// A route that the server recommends for an area.
struct RouteResultDto {
  int id = -1;
  std::string name, intro, image_name, recommend_time, first_pos_in_unity_map, set_meal_detail_image,
      background_name, figure_set_meal_image;
  int order = 0;
  bool is_around = false;  // with all exploration points of the area
  bool is_default = false;
};
BOOST_DESCRIBE_STRUCT(RouteResultDto, (),
                      (id, name, intro, image_name, recommend_time, first_pos_in_unity_map,
                       set_meal_detail_image, background_name, figure_set_meal_image, order, is_around,
                       is_default))

using RouteExploreTogetherDto = TogetherDto;
using ExploreTogetherList = std::vector<std::shared_ptr<RouteExploreTogetherDto>>;

struct RouteExploresSimpleDto {
  int route_id = 0, complete_count = 0, explore_count = 0;
};
BOOST_DESCRIBE_STRUCT(RouteExploresSimpleDto, (), (route_id, complete_count, explore_count))

struct MoveRouteDto {
  int id = 0;
  std::string name, intro;
};
BOOST_DESCRIBE_STRUCT(MoveRouteDto, (), (id, name, intro))

struct MoveRoutePlacesDto {
  int id = 0;
  std::string name;
  int place_id = 0;
};
BOOST_DESCRIBE_STRUCT(MoveRoutePlacesDto, (), (id, name, place_id))

struct PlayIntroductionChartDto {  // pictures that explain a line
  std::vector<std::string> result;
};
BOOST_DESCRIBE_STRUCT(PlayIntroductionChartDto, (), (result))

}  // namespace citywalk
