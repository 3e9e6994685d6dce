/*
 * Cuts a text at its commas and keeps empty parts, so "a,,b" gives "a", "" and "b".
 */
#include "framework/text/comma_list.hpp"

namespace citywalk {

std::vector<std::string> SplitAtCommas(std::string_view text) {
  std::vector<std::string> parts;
  if (text.empty()) return parts;
  for (size_t comma; (comma = text.find(',')) != text.npos; text.remove_prefix(comma + 1))
    parts.emplace_back(text.substr(0, comma));
  parts.emplace_back(text);
  return parts;
}

}  // namespace citywalk
