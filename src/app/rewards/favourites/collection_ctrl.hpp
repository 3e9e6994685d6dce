#pragma once
#include "framework/kernel/controller_base.hpp"

namespace citywalk {

// Tells the pages that the visitor's favourites have changed.
class CollectionCtrl : public ControllerBase {
 public:
  AnyValue ExecuteCommand(const std::string& command, const Args& args) override;
};

}  // namespace citywalk
