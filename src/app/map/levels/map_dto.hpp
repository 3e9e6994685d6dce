#pragma once
#include <boost/describe.hpp>
#include <string>

namespace citywalk {

// One zoom level of an area's map: a large picture cut into tiles. Its pixels count from the middle, y up;
// two reference points tie them to the earth.
struct MapDto {
  int id = 0;
  std::string map_name;
  float pixel_width = 0, pixel_height = 0;
  float interval_width = 0, interval_height = 0;   // of a tile
  float proportion = 1;                            // the zoom at which the picture has its own size
  float end_proportion = 1;                        // the zoom at which the next level takes over
  std::string reference_loc1, reference_loc2;      // "longitude,latitude"; "0" without one
  std::string reference_pixel1, reference_pixel2;  // "x,y"
  int floor_id = 0;
};
BOOST_DESCRIBE_STRUCT(MapDto, (),
                      (id, map_name, pixel_width, pixel_height, interval_width, interval_height, proportion,
                       end_proportion, reference_loc1, reference_loc2, reference_pixel1, reference_pixel2,
                       floor_id))

}  // namespace citywalk
