#pragma once
#include "host/base/files.hpp"

namespace citywalk {

// Before the server starts : this user has bought nothing. The first one is 1001.
inline void HasBoughtNothing(const std::filesystem::path& state, int user) {
  for (auto* file : {"orders/purchased", "orders/orders", "goods/my-food"}) {
    auto path = state / fmt::format("users/{}/{}.json", user, file);
    create_directories(path.parent_path());
    WriteFile(path, "[]");
  }
}

}  // namespace citywalk
