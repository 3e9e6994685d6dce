#pragma once
#include <boost/describe.hpp>
#include <map>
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

// The same without its points.
struct TxDirectionRoute {
  std::string mode;
  float distance = 0, duration = 0;
  std::string direction;
  std::vector<TxDirectionStep> steps;
};
BOOST_DESCRIBE_STRUCT(TxDirectionRoute, (), (mode, distance, duration, direction, steps))

// Ways in the form of another map service. No request answers with it.
struct DirectionStep {
  float distance = 0, duration = 0, direction = 0;
  std::string instruction, path;
  std::map<std::string, std::string> start_location, end_location;
};
struct DirectionRoute {
  float distance = 0, duration = 0;
  std::vector<DirectionStep> steps;
};
struct DirectionResult {
  std::map<std::string, double> origin, destination;
  std::vector<DirectionRoute> routes;
};
struct MapDirectionDto {
  int status = 0;
  std::string message;
  int type = 0;
  DirectionResult result;
};
BOOST_DESCRIBE_STRUCT(DirectionStep, (),
                      (distance, duration, direction, instruction, path, start_location, end_location))
BOOST_DESCRIBE_STRUCT(DirectionRoute, (), (distance, duration, steps))
BOOST_DESCRIBE_STRUCT(DirectionResult, (), (origin, destination, routes))
BOOST_DESCRIBE_STRUCT(MapDirectionDto, (), (status, message, type, result))

}  // namespace citywalk
