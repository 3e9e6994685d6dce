#pragma once
#include <map>

#include "app/town/records/explore_dto.hpp"
#include "app/town/records/explore_role_dialog_dto.hpp"
#include "framework/kernel/service_manager.hpp"

namespace citywalk {

// What happened at an exploration point.
struct ExploreEventDto {
  int id = 0, explore_id = 0;
  std::string name, image, event_introduction, tip, build_image;
};
BOOST_DESCRIBE_STRUCT(ExploreEventDto, (),
                      (id, explore_id, name, image, event_introduction, tip, build_image))

struct ExplorePersonDto {
  int person_figure_id = 0, explore_id = 0;
  std::string person_picture, content;
};
BOOST_DESCRIBE_STRUCT(ExplorePersonDto, (), (person_figure_id, explore_id, person_picture, content))

// Tells the map that a point was found. It answers by ExploreAr_Complete, or here.
struct ExploreCompleteEvent_Send {
  int ExploreId = 0, RouteId = 0;
  Callback<> Refused;
};

// Exploration points, one by one.
class ExploreEventService : public ServiceBase {
 public:
  inline static Ref<ExploreEventService> Instance;

  Task<std::optional<bool>> CompleteExplore(int exploreId);  // whether it's stored; none without an answer
  Task<std::shared_ptr<ExploreEventDto>> GetExploreEventByExploreId(int exploreId);
  Task<std::shared_ptr<ExploreRoleDto>> GetExploreRoleByExploreId(int exploreId, bool refresh);
  Task<SharedList<ExploreRoleDialogDto>> GetExploreRoleDialogByExploreId(int exploreId);

 private:
  std::map<int, std::shared_ptr<ExploreRoleDto>> roles_;
};

}  // namespace citywalk
