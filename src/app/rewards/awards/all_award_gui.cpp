#include "app/rewards/awards/all_award_gui.hpp"

#include "app/common/common_service.hpp"
#include "app/rewards/awards/award_item.hpp"
#include "framework/kernel/bus_names.hpp"

namespace citywalk {
HOST_COMPONENT(AllAwardGui);

void AllAwardGui::Init() {
  BaseGui::Init();
  AddObserver(NotificationName::Award_Refresh, {this, [this](const Args&) { awards->Refresh(); }});
}

Task<> AllAwardGui::OnInitDataStart(Scope& opening) {
  awards->Show([](int page, int limit) { return CommonService::Instance->GetUserAwards(page, limit); },
               &AwardItem::SetAward);
  co_await BaseGui::OnInitDataStart(opening);
}

}  // namespace citywalk
