#pragma once
#include <map>
#include <string>
#include <string_view>

namespace citywalk::backend {

// The address of a request, taken apart and decoded.
struct Target {
  explicit Target(std::string_view text);

  std::string Path;   // without a slash at its end
  std::string Query;  // as it came
  std::map<std::string, std::string, std::less<>> Parameters;
};

}  // namespace citywalk::backend
