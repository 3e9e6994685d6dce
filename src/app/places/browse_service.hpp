#pragma once
#include "framework/kernel/service_manager.hpp"

namespace citywalk {

enum class BrowseType { Route = 1, Place, Atla };

// Views of routes, places and atlases. The server doesn't count them, so nothing is sent.
class BrowseService : public ServiceBase {
 public:
  inline static Ref<BrowseService> Instance;

  Task<bool> SetBrowse(BrowseType type, int typeId);
  Task<int> GetBrowseNum(BrowseType type, int typeId);
};

}  // namespace citywalk
