#pragma once
#include "framework/base_component.hpp"
#include "host/fields.hpp"

namespace citywalk {

// The town behind the login controls, with its music. A tap on the emblem puts the controls aside for a look
// at it; the next tap brings them back.
class LoginEffectGui : public BaseComponent {
 public:
  void EndAnimation();       // the controls come
  void LoadMainAnimation();  // the town gives way to the main screen

  void Loaded() override;

 private:
  Task<> LoadingAnimation();
  void CircleAnimation();

  Ref<citywalk::Node> imageEffect, uiEffect;  // the emblem; the whole view while nothing else is there
  FIELDS(LoginEffectGui, BaseComponent, imageEffect, uiEffect)
  Task<> look_;
};

}  // namespace citywalk
