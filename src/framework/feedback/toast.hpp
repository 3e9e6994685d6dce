#pragma once
#include "framework/screens/base_component.hpp"
#include "host/data/fields.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// A short message that comes and goes by itself.
class Toast : public BaseComponent {
 public:
  static constexpr const char* ConnectFailHint = "网络异常，请检查网络";
  void ShowMessage(const std::string& message, float seconds = 1.5f);
  void HideMessage();
  void ConnectFail() { ShowMessage(ConnectFailHint); }
  void EnableGuide(bool active);

  void OnCreate() override;

 private:
  static constexpr float HidePosX = 1000;
  void fit();
  Task<> hideLater(float seconds);

  Ref<Label> displayText;
  Ref<Node> mGuideGo;
  FIELDS(Toast, BaseComponent, displayText, mGuideGo)
  float widest_ = 0;  // both of the layout
  glm::vec2 margins_{0};
  Task<> hiding_;
};

}  // namespace citywalk
