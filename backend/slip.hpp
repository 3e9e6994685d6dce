#pragma once
#include <boost/json.hpp>
#include <string>

namespace citywalk::backend {

// The first entry of a file that lacks what the many others of its list have, and that field. Empty when
// there is none.
std::string SlipIn(const boost::json::value& data);

}  // namespace citywalk::backend
