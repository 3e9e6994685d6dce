#pragma once
#include <boost/describe.hpp>
#include <chrono>
#include <string>

namespace citywalk {

enum class PlaceType {
  None = -1,
  Explore = 0,
  Place = 1,
  Accommodation = 2,
  Toilet = 3,
  Traffic = 4,
  Hot = 5,
  Cate = 6,
  Site = 8,
  Service = 9,
  Expert = 10
};

// A place that can be searched for, and one that was.
struct SearchData {
  citywalk::PlaceType PlaceType = citywalk::PlaceType::Explore;
  int PlaceId = 0;
  std::string Name;
  std::chrono::system_clock::time_point CacheTime;  // of the search
  std::string RecommendTime;
  std::string Adress;
  int Sort = 0;
};
BOOST_DESCRIBE_STRUCT(SearchData, (), (PlaceType, PlaceId, Name, CacheTime, RecommendTime, Adress, Sort))

}  // namespace citywalk
