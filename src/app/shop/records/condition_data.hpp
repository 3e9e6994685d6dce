#pragma once
#include <map>
#include <string>

namespace citywalk {

// One row of a screening panel.
struct ConditionData {
  std::string Key;                   // by which the choice is sent
  std::map<int, std::string> Value;  // what can be chosen
};

}  // namespace citywalk
