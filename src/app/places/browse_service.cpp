#include "app/places/browse_service.hpp"

#include "framework/developer/debugger.hpp"

namespace citywalk {
HOST_COMPONENT(BrowseService);

namespace {

void Check(BrowseType type) {
  if (type < BrowseType::Route || type > BrowseType::Atla) Debugger::LogError("设置浏览类型错误");
}

}  // namespace

Task<bool> BrowseService::SetBrowse(BrowseType type, int typeId) {
  Check(type);
  co_return false;
}

Task<int> BrowseService::GetBrowseNum(BrowseType type, int typeId) {
  Check(type);
  co_return 0;
}

}  // namespace citywalk
