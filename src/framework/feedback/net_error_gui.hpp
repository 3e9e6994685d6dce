#pragma once
#include "host/base/event.hpp"
#include "host/stage/component.hpp"

namespace citywalk {

// The dialog that asks what to do when the server can't be reached: try again, do without or quit.
class NetErrorGui : public Component {
 public:
  void SetAction(Callback<> action) { okAction_ = std::move(action); }
  void SetReAction(Callback<> action) { reokAction_ = std::move(action); }
  void ShowThis(bool retion);  // half a second later
  void Hide();                 // lets waiting requests go on
  void Reached();              // the server answers: nothing to ask any more
  void OnBackKey();            // later, where that is offered

  // The visitor has chosen to do without a network, or answers break off: until something gets through,
  // nothing waits for it.
  bool Offline = false;

  void OnCreate() override;

 private:
  Task<> showLater();
  void Retry_OnClick();
  void Later_OnClick();
  void Cancle_OnClick();

  Callback<> okAction_, reokAction_;
  bool retion_ = false;
  Task<> showing_;
};

}  // namespace citywalk
