#pragma once
#include <boost/describe.hpp>
#include <string>

namespace citywalk {

// Further numbers of one level of an area's map.
struct MapParam {
  int Tag = 0;      // 1: the rotated map has reference points of its own
  std::string Ref;  // "lng,lat|x,y|lng,lat|x,y"
};
BOOST_DESCRIBE_STRUCT(MapParam, (), (Tag, Ref))

}  // namespace citywalk
