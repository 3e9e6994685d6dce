#pragma once
#include <boost/describe.hpp>
#include <memory>
#include <string>
#include <vector>

#include "records/map_param.hpp"

namespace citywalk {

// One zoom level of an area's map: a large picture cut into tiles. Its pixels count from the middle, y up;
// two reference points tie them to the earth.
struct MapDto {
  int id = 0;
  std::string map_name;
  float pixel_width = 0, pixel_height = 0;
  float interval_width = 0, interval_height = 0;  // of a tile
  bool is_mutipack = false;                       // the tiles come in so many bundles
  int mutipack_num = 0;
  float proportion = 1;                            // the zoom at which the picture has its own size
  float end_proportion = 1;                        // the zoom at which the next level takes over
  float scale_coef = 1;                            // how fast a pinch zooms
  std::string reference_loc1, reference_loc2;      // "longitude,latitude"; "0" without one
  std::string reference_pixel1, reference_pixel2;  // "x,y"
  std::string reference_loc1_interaction, reference_loc2_interaction, delta_center_pos;
  double range = 0;        // metres around the middle that count as being there
  int trigger_radius = 0;  // metres within which a point is reached; 0: as usual
  int angle = 0;           // of the picture against north, hundredths of a degree
  std::string data_param;  // a MapParam, or empty
  float line_density = 0;  // of the picture that lines are drawn with
  int floor_id = 0, layer = 0;
  std::shared_ptr<MapParam> dp;  // what data_param says
};
BOOST_DESCRIBE_STRUCT(MapDto, (),
                      (id, map_name, pixel_width, pixel_height, interval_width, interval_height, is_mutipack,
                       mutipack_num, proportion, end_proportion, scale_coef, reference_loc1, reference_loc2,
                       reference_pixel1, reference_pixel2, reference_loc1_interaction,
                       reference_loc2_interaction, delta_center_pos, range, trigger_radius, angle, data_param,
                       line_density, floor_id, layer))
using SharedMapLevel = std::shared_ptr<MapDto>;
using MapLevels = std::vector<SharedMapLevel>;

}  // namespace citywalk
