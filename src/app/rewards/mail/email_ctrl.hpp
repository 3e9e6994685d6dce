#pragma once
#include "framework/kernel/controller_base.hpp"

namespace citywalk {

// Tells the pages whether there is unread mail, and claims what mails bring.
class EmailCtrl : public ControllerBase {
 public:
  AnyValue ExecuteCommand(const std::string& command, const Args& args) override;

  Task<bool> GetEmailAwards(std::string emailId);  // of all mails when there is no id

 private:
  Task<> tellUnread();
};

}  // namespace citywalk
