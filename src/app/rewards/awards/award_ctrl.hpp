#pragma once
#include "framework/kernel/controller_base.hpp"

namespace citywalk {

// Uses awards, and tells all pages when the visitor has got or used one.
class AwardCtrl : public ControllerBase {
 public:
  AnyValue ExecuteCommand(const std::string& command, const Args& args) override;

 private:
  Task<> useAward(Args args);
};

}  // namespace citywalk
