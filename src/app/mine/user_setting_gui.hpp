#pragma once
#include "framework/base_gui.hpp"
#include "framework/event_records.hpp"
#include "host/slider.hpp"
#include "host/toggle.hpp"

namespace citywalk {

// Volumes and vibration, the documents, the account, and the way out of it.
class UserSettingGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void setSettingValue();
  template <class Control>
  void tell(Control& control, SettingType type);
  void logout();

  Ref<Slider> musicSlider, backMusicSlider, voiceSlider;
  Ref<Toggle> shakeToggle;
  Ref<Node> logoutConfirmPanel;
  FIELDS(UserSettingGui, BaseGui, musicSlider, backMusicSlider, voiceSlider, shakeToggle, logoutConfirmPanel)
};

}  // namespace citywalk
