#pragma once
#include <boost/algorithm/string/replace.hpp>
#include <string>

namespace citywalk {

// The server writes a line break as the two characters \ and n.
inline std::string WithLineBreaks(const std::string& text) {
  return boost::replace_all_copy(text, "\\n", "\n");
}

}  // namespace citywalk
