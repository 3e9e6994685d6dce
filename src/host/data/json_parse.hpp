#pragma once
#include <boost/json/value.hpp>

namespace citywalk {

// The library's own parser may miss the last digit of a long number; this one doesn't.
boost::json::value ParseExactly(std::string_view text, boost::json::error_code& error,
                                boost::json::storage_ptr memory);

}  // namespace citywalk
