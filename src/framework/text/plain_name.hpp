#pragma once
#include <boost/algorithm/string/replace.hpp>
#include <string>

#include "host/base/utf16.hpp"

namespace citywalk {

// A name that somebody else chose, for a text with colours of its own: its markup stays visible and does
// nothing, and it takes no more room than a name does.
inline std::string PlainName(std::string name) {
  constexpr int kLongest = 24;
  for (char& c : name)
    if (c == '\n' || c == '\r') c = ' ';
  if (Utf16Length(name) > kLongest) name = std::string(Utf16Cut(name, kLongest)) + "...";
  return boost::replace_all_copy(name, "<", "＜");
}

}  // namespace citywalk
