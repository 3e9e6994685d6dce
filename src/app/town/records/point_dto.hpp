#pragma once
#include <boost/describe.hpp>
#include <string>

namespace citywalk {

enum class PointType { Place, Explore, PublicPlace, Site, ExploreTogether, PlaceTogether, Expert };

// The window that a point opens on the map, and what a tap on that window opens.
enum class PoiWinType { Place, Distance, Find, Box, Site, Expert, None = 100 };
enum class PointInfoWinType { Info, Public, Note, Site };

// What all points of the map have in common. The records are shared: whoever marks one as reached marks it
// for all.
struct PointBaseDto {
  std::string pos_in_unity_map;  // "longitude,latitude"; under a roof pixels, and parts of the picture later
  int floor_id = 0;              // 0: outdoors
  bool isInitPos = false;        // the pixels have become parts

  std::string PosInMapUI() const;  // "x,y" on the map's first level; empty without a place there
  void InitPos(float w, float h);  // size of the picture whose pixels are meant
};
BOOST_DESCRIBE_STRUCT(PointBaseDto, (), (pos_in_unity_map, floor_id))

}  // namespace citywalk
