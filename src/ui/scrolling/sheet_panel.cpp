#include "ui/scrolling/sheet_panel.hpp"

#include "framework/device/audio_manager.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "host/text/label.hpp"

namespace citywalk {
HOST_COMPONENT(SheetPanel);

namespace {
constexpr float kHighest = 1040;
}

void SheetPanel::OnCreate() {
  for (const char* way_out : {"Shade", "Panel/Exit"})
    if (auto* button = node().Find(way_out))
      EventTriggerListener::Get(*button).OnClick.Add(this, [this](citywalk::Node*) {
        AudioManager::Instance().PlayAudio("exit");
        Close();
      });
}

void SheetPanel::SetTitle(const std::string& title) {
  node().Find("Panel/Title")->Get<Label>()->SetText(title);
}

void SheetPanel::Open() {
  node().SetActive(true);
  auto& area = *node().Find("Panel/Area")->Get<ScrollArea>();
  area.StopMovement();
  area.content->SetAnchoredPosition({0, 0});
}

void SheetPanel::Close() {
  node().SetActive(false);
  Closed();
}

void SheetPanel::OnLayout() {
  if (node().Find("Panel/Area/Content")) node().Find("Panel")->SetHeight(kHighest - std::max(Spare(), 0.0f));
}

float SheetPanel::Spare() const {
  float around = node().Find("Panel")->Height() - node().Find("Panel/Area")->Height();
  return kHighest - around - node().Find("Panel/Area/Content")->Height();
}

}  // namespace citywalk
