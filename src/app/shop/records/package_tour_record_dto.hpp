#pragma once
#include <boost/describe.hpp>
#include <string>

namespace citywalk {

// A package that the visitor has bought.
struct PackageTourRecordDto {
  int id = 0;  // of the visitor's own copy
  int user_line_id = 0, travel_package_id = 0;
  int city = 0, scenic_id = 0;
  std::string travel_package_name;
};
BOOST_DESCRIBE_STRUCT(PackageTourRecordDto, (),
                      (id, user_line_id, travel_package_id, city, scenic_id, travel_package_name))

}  // namespace citywalk
