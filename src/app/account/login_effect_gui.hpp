#pragma once
#include "framework/screens/base_component.hpp"
#include "host/base/event.hpp"
#include "host/data/fields.hpp"

namespace citywalk {

// The town behind the login controls, with its music. A tap on the emblem puts the controls aside for a look
// at it; the next tap brings them back.
class LoginEffectGui : public BaseComponent {
 public:
  void EndAnimation();                                      // the controls come
  void LoadMainAnimation();                                 // the town gives way to the main screen
  float GetAniLength(const std::string& effectName) const;  // in seconds; 0 when there is none
  Callback<> EndAction;                                     // after a look at the town

  void Loaded() override;

 private:
  Task<> LoadingAnimation();
  void CircleAnimation();

  Ref<Node> imageEffect, uiEffect;  // the emblem; the whole view while nothing else is there
  FIELDS(LoginEffectGui, BaseComponent, imageEffect, uiEffect)
  Task<> look_;
};

}  // namespace citywalk
