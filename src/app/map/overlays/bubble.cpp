#include "app/map/overlays/bubble.hpp"

#include "app/map/screen/map_root_gui.hpp"
#include "framework/utils/engine_utils.hpp"
#include "host/host.hpp"
#include "host/stage/node_copy.hpp"

namespace citywalk {
HOST_COMPONENT(Map1Bubble);
HOST_COMPONENT(Bubble);

void Map1Bubble::SetBubble(const std::string& text, const std::string& position) {
  tipsText->SetText(text);
  if (auto place = EngineUtils::ToVector2(position)) pos->SetLocalPosition({*place, 0});
}

void Bubble::SetBubble(const std::string& text, const std::string& position) {
  StopBubbleAni();
  tipsText->SetText(text);
  MapRootGui* map = MapRootGui::Instance;
  if (citywalk::Node* layer = map ? map->node().FindDeep("BubbleList") : nullptr) {
    citywalk::Node& copy = layer->Add(Copy(*map1Bubble));
    copy.SetActive(true);
    map->bubbleObjList.push_back(&copy);
    map1_ = copy.Get<Map1Bubble>();
    map1_->SetBubble(text, position);
  }
  goAni_ = pulse();
}

void Bubble::StopBubbleAni() {
  goAni_.Stop();
  if (map1_) map1_->node().SetActive(false);
}

Task<> Bubble::pulse() {
  constexpr float kHalf = 0.6f, kGrowth = 0.1f;
  for (float time = 0;; co_await NextFrame()) {
    time += host().Clock.Step();
    if (time >= 2 * kHalf) {
      time = 0;
      continue;
    }
    float scale = 1 + kGrowth * (time < kHalf ? time : 2 * kHalf - time) / kHalf;
    for (citywalk::Node* tip : {goTip.Get(), map1_ ? map1_->goTip.Get() : nullptr})
      if (tip) tip->SetScale(scale);
  }
}

}  // namespace citywalk
