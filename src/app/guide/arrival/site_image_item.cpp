#include "app/guide/arrival/arrive_site_view.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(SiteImageItem);

void SiteImageItem::OnCreate() {
  EventTriggerListener::Get(node()).OnClick.Add(this, [this](Node*) {
    if (!chosen_) Core::Instance->PostNotification(NotificationName::SitePop_ChangeImage, {indexNum_});
  });
}

void SiteImageItem::SetData(int index, const TriggerInfo& page) {
  indexNum_ = index + 1;
  speaks_ = !page.audio.empty() && SettingService::Instance->Speaks();
  indexText->SetText(std::to_string(indexNum_));
  ChangeStatus(false);
}

void SiteImageItem::ChangeStatus(bool chosen) {
  chosen_ = chosen;
  playImage->SetActive(chosen && speaks_);
  selectBg->color = chosen ? selected : unselected;
  indexText->color = chosen ? selectedInk : unselectedInk;
  node().Touch();
}

void SiteImageItem::ChangeScale(bool smaller) {
  if (std::exchange(small_, smaller) == smaller) return;
  KillTweens(node());
  smaller ? node().SetScale(0.8f) : void(ScaleTo(node(), 1, 0.09f));
}

}  // namespace citywalk
