#include "app/main/main_guide_gui.hpp"

#include "app/account/user_service.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/screens/screen_manager.hpp"
#include "framework/settings/setting_service.hpp"
#include "host/input/input.hpp"
#include "net/version_service.hpp"

namespace citywalk {
HOST_COMPONENT(MainGuideGui);

namespace {
constexpr float fingerActionSensitivity = ScreenManager::BASE_W * 0.05f;
constexpr int kLastPage = 2;
}  // namespace

void MainGuideGui::Init() {
  BaseGui::Init();
  for (auto& button : {knowBtn, CloseBtn}) OnTap(*this, *button, {this, &MainGuideGui::finish});
  knowBtn->SetActive(false);
}

void MainGuideGui::finish() {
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
  if (doAni_) return;
  auto& input = host().Input;
  if (input.WentDown() && input.PressNode() == panel.Get()) {
    fingerTouchState_ = FINGER_STATE_TOUCH;
    fingerBegin_ = input.Position();
  }
  if (fingerTouchState_ == FINGER_STATE_TOUCH) followTouch();
  if (input.WentUp() || !input.Held()) fingerTouchState_ = FINGER_STATE_NULL;
}

void MainGuideGui::followTouch() {
  glm::vec2 way = host().Input.Position() - fingerBegin_;
  if (glm::length(way) <= fingerActionSensitivity) return;
  fingerTouchState_ = FINGER_STATE_ADD;
  way.x > std::abs(way.y) ? Prev() : Next();
}

void MainGuideGui::Prev() {
  if (index_ > 0) turnTo(index_ - 1);
}

void MainGuideGui::Next() {
  if (index_ < kLastPage) turnTo(index_ + 1);
}

void MainGuideGui::turnTo(int page) {
  bool forward = page > std::exchange(index_, page);
  doAni_ = true;
  MoveXTo(*curBar, index_ * 50 - 30, 0.3f);
  MoveXTo(*pos, index_ * -500, 0.3f).OnComplete({this, [this, forward] {
                                                   knowBtn->SetActive(forward && index_ == kLastPage);
                                                   doAni_ = false;
                                                 }});
}

}  // namespace citywalk
