#pragma once
#include "host/base/event.hpp"
#include "host/stage/component.hpp"

namespace citywalk {

// The dialog that asks what to do when the server can't be reached: try again or quit.
class NetErrorGui : public Component {
 public:
  void SetAction(Callback<> action) { okAction = std::move(action); }
  void SetReAction(Callback<> action) { reokAction = std::move(action); }
  void ShowThis(bool retion);  // half a second later
  void Hide();                 // lets waiting requests go on

  void OnCreate() override;

 private:
  Task<> showLater();
  void Retry_OnClick();
  void Cancle_OnClick();

  Callback<> okAction, reokAction;
  bool retion_ = false;
  Task<> showing_;
};

}  // namespace citywalk
