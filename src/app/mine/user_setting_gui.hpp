#pragma once
#include "framework/kernel/event_records.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/controls/slider.hpp"
#include "host/controls/toggle.hpp"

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

  Ref<Slider> musicSlider, backMusicSlider, voiceSlider;
  Ref<Toggle> shakeToggle, remindToggle;
  Ref<Node> logoutConfirmPanel;
  FIELDS(UserSettingGui, BaseGui, musicSlider, backMusicSlider, voiceSlider, shakeToggle, remindToggle,
         logoutConfirmPanel)
};

}  // namespace citywalk
