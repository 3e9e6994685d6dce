#pragma once
#include <boost/algorithm/string/replace.hpp>
#include <string>

namespace citywalk {

// A name that somebody chose, for a text with colours of its own: its markup stays visible and does nothing.
inline std::string PlainName(const std::string& name) { return boost::replace_all_copy(name, "<", "＜"); }

}  // namespace citywalk
