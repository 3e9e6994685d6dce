#pragma once
#include "host/base/clock.hpp"
#include "ui/choices/status_item.hpp"

namespace citywalk {

// Asks for a code by text message, at most once a minute.
class GetCodeBtn : public Component {
 public:
  void InitData(std::string phone) { userName_ = std::move(phone); }
  void SetActive(bool isActive) { QtButton->IsActive = isActive; }

  void OnCreate() override;
  void OnUpdate() override;

 protected:
  // A press
  virtual bool ClickableCondition();
  virtual void ClickAction() { requestCode(userName_); }

 private:
  int secondsLeft() const;
  void onClick(Node* button, bool isActive);
  Task<> requestCode(std::string phone);

  Ref<citywalk::QtButton> QtButton;
  FIELDS(GetCodeBtn, Component, QtButton)
  std::string userName_;                  // the phone's number
  std::optional<Clock::Date> startTime_;  // by the wall clock, which goes on while the app sleeps
  bool asking_ = false;
};

}  // namespace citywalk
