#pragma once
#include <memory>
#include <optional>

#include "app/places/love_service.hpp"
#include "records/awards.hpp"

namespace citywalk {

// What is commented, as the server numbers it.
enum class CommentType {
  Route = 1,
  Area,
  AreaRecommend,
  TravelNote,
  TravelFood,
  TravelHotel,
  PublicPlace,
  Place = 100
};

struct CommentDto {
  int id = 0;
  std::int64_t user_id = 0;
  std::string user_name, icon_name;
  std::optional<ServerDate> created_at;
  std::string content;
  int like_num = 0;
  bool is_like = false;
  LoveType loveType{};  // under which it is liked itself; the app sets it
};
BOOST_DESCRIBE_STRUCT(CommentDto, (),
                      (id, user_id, user_name, icon_name, created_at, content, like_num, is_like))
using SharedComment = std::shared_ptr<CommentDto>;

}  // namespace citywalk
