#include "app/story/clues/clues_enter.hpp"

#include "app/town/lines/line_service.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"

namespace citywalk {
HOST_COMPONENT(CluesEnter);

void CluesEnter::OnCreate() {
  for (auto* change : {NotificationName::ExploreAr_Complete, NotificationName::MapUpdateItemsComplete,
                       NotificationName::Dialog_Complete, NotificationName::ExchangeFigureComplete})
    Core::Instance->AddObserver(change, {this, [this](const Args&) {
                                           if (node().ActiveInTree()) refresh();
                                         }});
}

void CluesEnter::refresh() {
  auto& groups = LineService::Instance->CluesDto;
  redTipsObj->SetActive(groups && std::ranges::any_of(*groups, [](auto& group) { return group->IsNew(); }));
}

}  // namespace citywalk
