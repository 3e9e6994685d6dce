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

  static constexpr const char *kDefault = "/route/get-default-route", *kRoutes = "/route/get-all-routes",
                              *kTogethers = "/route/get-route-explore-together";

  Task<int> GetMainpageRouteId();  // the last known one when the server names none
  Task<std::shared_ptr<RouteResultDto>> GetMainRoute();
  Task<std::shared_ptr<RouteResultDto>> GetRouteById(int routeId);
  Task<int> GetRouteIdByExploreId(int exploreId);                       // 0: none
  Task<SharedList<RouteExploresSimpleDto>> GetAllRouteExploreStates();  // what the visitor has found on each
  Task<SharedList<MoveRouteDto>> GetMoveRoute();                        // for those who come by bus or boat
  Task<SharedList<MoveRoutePlacesDto>> GetAllMoveRoutePlaces();         // of the first of them
  Task<SharedList<ExploreDto>> GetAllExplore();
  Task<SharedExplore> GetExploreById(int exploreId);       // that of the chosen line when it has it
  Task<SharedExplore> GetLocalExploreById(int exploreId);  // as it came last
  Task<std::string> GetExploreName(int exploreId);         // empty when it isn't known
  SharedExplore GetExploreByIdMeal(int exploreId) const;   // of the chosen line only
  Task<int> GetExperiencePlaceId();                        // the one that can be tried at home
  Task<SharedList<RouteExploreTogetherDto>> GetRouteExploreTogether();
  Task<std::optional<std::vector<HelpInfoDto>>> GetHelpInfo(int type);  // none when they can't be had
  // Pictures that explain a route, and the map of where help is
  Task<std::optional<PlayIntroductionChartDto>> GetPlayIntroductionChart(int routeId);
  Task<std::optional<PlayIntroductionChartDto>> GetHelpAtlas();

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
