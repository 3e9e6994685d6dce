#pragma once
#include <boost/describe.hpp>
#include <string>
#include <vector>

namespace citywalk {

// One of several ways of a line.
struct TagLine {
  std::string Gps;  // "x,y|x,y"
  float Tile = 1;   // scale of its picture
};
BOOST_DESCRIBE_STRUCT(TagLine, (), (Gps, Tile))

// Which points belong to a station.
struct TagSites {
  int Id = 0;
  std::vector<int> Expert, Ar;
};
BOOST_DESCRIBE_STRUCT(TagSites, (), (Id, Expert, Ar))

struct TagGps_Info {
  std::vector<TagLine> Lines;
  std::vector<TagSites> Sites;
};
BOOST_DESCRIBE_STRUCT(TagGps_Info, (), (Lines, Sites))

}  // namespace citywalk
