#include "app/main/main_guide_gui.hpp"

#include "app/account/user_service.hpp"
#include "app/common/version_service.hpp"
#include "framework/device/audio_manager.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/screen_manager.hpp"
#include "framework/settings/setting_service.hpp"
#include "host/input/input.hpp"

namespace citywalk {
HOST_COMPONENT(MainGuideGui);

namespace {
constexpr float fingerActionSensitivity = ScreenManager::BASE_W * 0.05f;
constexpr int kLastPage = 2;
}  // namespace

void MainGuideGui::Init() {
  BaseGui::Init();
  for (auto& button : {knowBtn, CloseBtn})
    EventTriggerListener::Get(*button).OnClick.Add(this, &MainGuideGui::finish);
  knowBtn->SetActive(false);
}

void MainGuideGui::finish() {
  AudioManager::Instance().PlayAudio("click");
  SettingService::Instance->SetGuideComplete(GuideType::Hint);
  GuiManager::Instance->Close(this);
  LoginUserPackage();
}

void MainGuideGui::LoginUserPackage() {
  if (UserService::Instance->LoginNow && VersionService::IOSFuncEnable)
    GuiManager::Instance->Open("PackageGuideGui");
}

// A touch turns one page at the most.
void MainGuideGui::OnUpdate() {
  if (doAni) return;
  auto& input = host().Input;
  if (input.WentDown() && input.PressNode() == panel.Get()) {
    fingerTouchState = FINGER_STATE_TOUCH;
    fingerBegin = input.Position();
  }
  if (fingerTouchState == FINGER_STATE_TOUCH) followTouch();
  if (input.WentUp() || !input.Held()) fingerTouchState = FINGER_STATE_NULL;
}

void MainGuideGui::followTouch() {
  glm::vec2 way = host().Input.Position() - fingerBegin;
  if (glm::length(way) <= fingerActionSensitivity) return;
  fingerTouchState = FINGER_STATE_ADD;
  way.x > std::abs(way.y) ? Prev() : Next();
}

void MainGuideGui::Prev() {
  if (index > 0) turnTo(index - 1);
}

void MainGuideGui::Next() {
  if (index < kLastPage) turnTo(index + 1);
}

void MainGuideGui::turnTo(int page) {
  bool forward = page > std::exchange(index, page);
  doAni = true;
  MoveXTo(*curBar, index * 50 - 30, 0.3f);
  MoveXTo(*pos, index * -500, 0.3f).OnComplete({this, [this, forward] {
                                                  knowBtn->SetActive(forward && index == kLastPage);
                                                  doAni = false;
                                                }});
}

}  // namespace citywalk
