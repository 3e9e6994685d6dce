#pragma once
#include "framework/kernel/service_manager.hpp"

namespace citywalk {

// The routes that the server recommends.
class RouteService : public ServiceBase {
 public:
  inline static Ref<RouteService> Instance;

  Task<int> GetMainpageRouteId();  // the last known one when the server names none
};

}  // namespace citywalk
