#pragma once
#include <boost/describe.hpp>
#include <string>

namespace citywalk {

// A sight of the current area.
struct PlaceDto {
  int id = 0;
  std::string name;
  std::string pos_in_unity_map;  // "longitude,latitude"
  int floor_id = 0;
};
BOOST_DESCRIBE_STRUCT(PlaceDto, (), (id, name, pos_in_unity_map, floor_id))

}  // namespace citywalk
