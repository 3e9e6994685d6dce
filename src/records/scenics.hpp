#pragma once
#include <boost/describe.hpp>
#include <string>
#include <vector>

namespace citywalk {

struct CityCodeDto {
  std::string code;  // of the administration, as digits
  std::string name, image;
};
BOOST_DESCRIBE_STRUCT(CityCodeDto, (), (code, name, image))

// What a city offers, as numbers with commas.
struct CityServiceDto {
  std::string code, tag_list;
};
BOOST_DESCRIBE_STRUCT(CityServiceDto, (), (code, tag_list))

// One floor of an area under a roof.
struct MapFloorLayer {
  int floor_id = 0;
  std::string floor_name;
  int floor_order = 0;  // below zero in the basement
};
BOOST_DESCRIBE_STRUCT(MapFloorLayer, (), (floor_id, floor_name, floor_order))

// A scenic area, as the server lists it and as the settings keep it.
struct CityScenicsDto {
  int id = 0;
  std::string name;
  std::string version;  // the lowest app version that may show it
  int map_status = 0;   // 1: several floors
  int default_floor_id = 0;
  int floor_order = 0;  // the floor that the visitor is on; 0 until chosen
  bool isOpen = false;
  std::vector<MapFloorLayer> floor_infos;
};
BOOST_DESCRIBE_STRUCT(CityScenicsDto, (),
                      (id, name, version, map_status, default_floor_id, floor_order, isOpen, floor_infos))

struct ScenicAreaDto {
  int id = 0;
  std::string name, icon, open_time, location, intro, desc;
};
BOOST_DESCRIBE_STRUCT(ScenicAreaDto, (), (id, name, icon, open_time, location, intro, desc))

}  // namespace citywalk
