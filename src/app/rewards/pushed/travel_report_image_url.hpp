#pragma once
#include <boost/describe.hpp>
#include <string>

namespace citywalk {

// The finished picture of a travel report.
struct TravelReportImageUrl {
  std::string url;
};
BOOST_DESCRIBE_STRUCT(TravelReportImageUrl, (), (url))

}  // namespace citywalk
