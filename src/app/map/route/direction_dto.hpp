#pragma once
#include <boost/describe.hpp>
#include <string>
#include <vector>

namespace citywalk {

// One leg of a way, "longitude,latitude" each.
struct DirectionItem {
  std::string from, to;
};
BOOST_DESCRIBE_STRUCT(DirectionItem, (), (from, to))

struct TxDirectionStep {
  std::string instruction;
  std::vector<int> polyline_idx;
  std::string road_name, dir_desc;
  float distance = 0;
  std::string act_desc;
  int type = 0;
};
BOOST_DESCRIBE_STRUCT(TxDirectionStep, (),
                      (instruction, polyline_idx, road_name, dir_desc, distance, act_desc, type))

// A way on foot in the coordinates of the national maps: latitude and longitude in turn, the first pair
// whole, then the steps in millionths of a degree.
struct MapTxDirectionDto {
  std::string mode;
  float distance = 0, duration = 0;
  std::string direction;
  std::vector<double> polyline;
  std::vector<TxDirectionStep> steps;
};
BOOST_DESCRIBE_STRUCT(MapTxDirectionDto, (), (mode, distance, duration, direction, polyline, steps))

}  // namespace citywalk
