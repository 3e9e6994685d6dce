#pragma once
#include "records/awards.hpp"

namespace citywalk {

struct NoviceAward {
  int id = 0, num = 0, type = 0;
  std::string key;
};
BOOST_DESCRIBE_STRUCT(NoviceAward, (), (id, num, type, key))

// An award as the visitor sees it.
struct NoviceAwardsList {
  int id = 0, scenic_id = 0, type = 0;
  std::string name, image;
};
BOOST_DESCRIBE_STRUCT(NoviceAwardsList, (), (id, scenic_id, type, name, image))

// One thing that newcomers get.
struct NoviceChild {
  int id = 0;
  std::string name;
  int parent_id = 0, scenic_id = 0;
  std::string entry_image;
  int received = 0;  // 1: claimed
  std::string interpret, poster;
  std::optional<ServerDate> start_time, end_time;
  int share_num = 0;  // shares that it takes
  int order = 0, status = 0;
  std::optional<ServerDate> created_at, updated_at;
  int activity_type = 0;  // chooses the tab that shows it
  std::vector<NoviceAward> awards;
  std::vector<NoviceAwardsList> awards_list;
  int is_expired = 0;  // 1: over
};
BOOST_DESCRIBE_STRUCT(NoviceChild, (),
                      (id, name, parent_id, scenic_id, entry_image, received, interpret, poster, start_time,
                       end_time, share_num, order, status, created_at, updated_at, activity_type, awards,
                       awards_list, is_expired))
using SharedBenefit = std::shared_ptr<NoviceChild>;

struct NoviceData {
  int id = 0;
  std::string name;
  int status = 0;  // 1: the way in is shown
  std::string entry_image, poster;
  std::vector<SharedBenefit> child;
};
BOOST_DESCRIBE_STRUCT(NoviceData, (), (id, name, status, entry_image, poster, child))

}  // namespace citywalk
