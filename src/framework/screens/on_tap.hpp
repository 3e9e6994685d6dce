#pragma once
#include "host/base/event.hpp"
#include "host/stage/component.hpp"

namespace citywalk {

// A tap on a control, which sounds unless `sound` is empty. Screens have OnClick for this.
void OnTap(Component& owner, Node& control, Callback<> action, const std::string& sound = "click");
// The same for a row, which is filled again and again: in place of what a tap on it did before.
void OnRowTap(Component& owner, Node& row, Callback<> action, const std::string& sound = "click");

}  // namespace citywalk
