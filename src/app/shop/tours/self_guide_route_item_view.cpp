#include "app/shop/tours/self_guide_route_item_view.hpp"

#include "framework/device/audio_manager.hpp"
#include "framework/screens/event_trigger_listener.hpp"

namespace citywalk {
HOST_COMPONENT(SelfGuideRouteItemView);

void SelfGuideRouteItemView::OnCreate() {
  EventTriggerListener::Get(*OnClick).OnClick.Add(this, [this](citywalk::Node*) {
    AudioManager::Instance().PlayAudio("click");
    IsOnToggle->SetIsOn(true);
    OnAction(IsOnToggle, true);
  });
}

}  // namespace citywalk
