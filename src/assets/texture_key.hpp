#pragma once
#include <fmt/format.h>

#include <string>

namespace citywalk {

// Under which a picture lies in the kernel's cache: without its query; `tag` marks a variant, -1 is none.
inline std::string TextureKey(const std::string& address, int tag) {
  std::string key = address.substr(0, address.find('?'));
  return tag == -1 ? key : fmt::format("{}_{}", key, tag);
}

}  // namespace citywalk
