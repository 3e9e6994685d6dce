#pragma once
#include "host/controls/input_field.hpp"

namespace citywalk {

// The Return key, at a desktop or on a phone's keyboard, does what the button beside the field does.
inline void OnEnter(InputField& field, Callback<> action) {
  field.onEndEdit.Add([&field, action](const std::string&) {
    if (field.EndedBy() == EditEnd::Done) action();
  });
}

}  // namespace citywalk
