#pragma once
#include "app/town/lines/route_dto.hpp"
#include "app/town/records/explore_dto.hpp"
#include "framework/kernel/service_manager.hpp"
#include "net/kept_list.hpp"
#include "records/help.hpp"

namespace citywalk {

// The routes that the server recommends, and the exploration points of an area.
class RouteService : public ServiceBase {
 public:
  inline static Ref<RouteService> Instance;

  Task<int> GetMainpageRouteId();  // the last known one when the server names none
  Task<std::shared_ptr<RouteResultDto>> GetMainRoute();
  Task<SharedList<ExploreDto>> GetAllExplore();
  Task<SharedExplore> GetExploreById(int exploreId);  // that of the chosen line when it has it
  Task<int> GetExperiencePlaceId();                   // the one that can be tried at home
  Task<SharedList<RouteExploreTogetherDto>> GetRouteExploreTogether();
  Task<std::optional<std::vector<HelpInfoDto>>> GetHelpInfo(int type);  // none when they can't be had
  void ClearCache();  // the routes and groups of the area before

  static bool IsRole(const ExploreDto& explore) {
    return explore.type == ExploreType::History || explore.type == ExploreType::Personal;
  }
  static bool IsBox(const ExploreDto& explore) { return explore.type == ExploreType::LuckBox; }

  void Setup() override;

 private:
  KeptList<RouteResultDto> routes_;
  KeptList<RouteExploreTogetherDto> togethers_;
};

}  // namespace citywalk
