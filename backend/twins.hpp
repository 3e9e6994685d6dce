#pragma once
#include <boost/json.hpp>

namespace citywalk::backend {

// The app's records tell some facts twice. The data tell them once: this fills in the second field of each
// record that has only the first.
void FillTwins(std::string_view file, boost::json::value& records);

}  // namespace citywalk::backend
