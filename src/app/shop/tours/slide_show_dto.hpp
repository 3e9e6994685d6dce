#pragma once
#include <boost/describe.hpp>
#include <string>
#include <vector>

namespace citywalk {

enum class SlideJumpType { SetMeal, Ticket, GuideIntro, Other };

// A banner of a city, and what a tap on it opens.
struct SlideShowDto {
  int slide_id = 0;
  std::string title, image, url, target;
  SlideJumpType type = SlideJumpType::SetMeal;
  std::vector<std::string> intro_image;  // its picture story
  int type_id = 0;                       // of the tour package; 0: none
};
BOOST_DESCRIBE_STRUCT(SlideShowDto, (), (slide_id, title, image, url, target, type, intro_image, type_id))

struct BannerDto {
  int id = 0;
  std::string name, remark;
  std::vector<SlideShowDto> items;
};
BOOST_DESCRIBE_STRUCT(BannerDto, (), (id, name, remark, items))

}  // namespace citywalk
