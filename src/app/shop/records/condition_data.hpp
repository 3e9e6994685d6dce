#pragma once
#include <map>
#include <string>

namespace citywalk {

// By what lists of the shop can be screened
struct ConditionKey {
  const char *Key, *Title;  // how the choice is sent, and what the visitor reads
};

struct ConditionData {
  std::string Key;
  std::map<int, std::string> Value;  // what can be chosen
};

}  // namespace citywalk
