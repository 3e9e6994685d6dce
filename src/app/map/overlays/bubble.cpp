#include "app/map/overlays/bubble.hpp"

#include "app/map/screen/map_root_gui.hpp"
#include "framework/utils/engine_utils.hpp"
#include "host/host.hpp"
#include "host/input/input.hpp"

namespace citywalk {
HOST_COMPONENT(Map1Bubble);
HOST_COMPONENT(Bubble);

namespace {

// Where something is in its way the plate moves aside, as far as its tail stays below it.
bool Find(const Bubble::Room& room, glm::vec2 point, Node& tip, const Label& text) {
  constexpr float kCorner = 38;  // with half the tail
  Node& plate = *text.node().Parent();
  float width = plate.Width(), aside = std::max(0.0f, width / 2 - kCorner);
  for (float shift : {0.0f, -aside, aside}) {
    if (!room({point + tip.AnchoredPosition() + glm::vec2(shift - width / 2, 0), {width, tip.Height()}}))
      continue;
    plate.SetAnchoredPosition({shift, plate.AnchoredPosition().y});
    return true;
  }
  return false;
}

}  // namespace

void Map1Bubble::SetBubble(const std::string& text, const std::string& position) {
  tipsText->SetText(text);
  if (auto place = EngineUtils::ToVector2(position)) node().SetAnchoredPosition(*place);
}

void Bubble::SetBubble(const std::string& text, const std::string& position) {
  node().SetActive(true);
  tipsText->SetText(text);
  if (MapRootGui* map = MapRootGui::Instance; map && !map1_)
    map1_ = map->AddBubble(*map1Bubble).Get<Map1Bubble>();
  if (map1_) {
    map1_->node().SetActive(true);
    map1_->SetBubble(text, position);
  }
  goAni_.Stop();
  goAni_ = pulse();
}

void Bubble::StopBubbleAni() {
  goAni_.Stop();
  node().SetActive(false);
  if (map1_) map1_->node().SetActive(false);
}

bool Bubble::Say(const Room& room) const {
  if (!node().ActiveSelf()) return true;
  bool said = Find(room, node().AnchoredPosition(), *goTip, *tipsText);
  node().SetAlpha(said);
  return said;
}

void Bubble::SayOnOverview(const Room& room) const {
  if (!map1_ || !map1_->node().ActiveInTree()) return;
  glm::vec2 point = map1_->node().AnchoredPosition() * map1_->node().Parent()->LocalScale().x;
  map1_->node().SetAlpha(Find(room, point, *map1_->goTip, *map1_->tipsText));
}

// Each step draws the whole map anew, so all bubbles take it in the same frame, and rest when nobody has
// touched the screen for some beats.
Task<> Bubble::pulse() {
  constexpr int kStepsInBeat = 18, kBeatsAwake = 7;
  constexpr double kStep = 1.2 / kStepsInBeat;
  constexpr float kGrowth = 0.1f;
  auto now = [] { return static_cast<long>(host().Clock.Now() / kStep); };
  for (long touched = now(), last = -1;; co_await NextFrame()) {
    if (host().Input.Held()) touched = now();
    long step = now(), part = step % kStepsInBeat;
    bool rests = step - part > touched + kBeatsAwake * kStepsInBeat;
    if (std::exchange(last, step) == step || (rests && part > 0)) continue;
    float scale = 1 + kGrowth * static_cast<float>(std::min(part, kStepsInBeat - part)) / (kStepsInBeat / 2);
    for (Node* tip : {goTip.Get(), map1_ ? map1_->goTip.Get() : nullptr})
      if (tip && tip->ActiveInTree()) tip->SetScale(scale);
  }
}

}  // namespace citywalk
