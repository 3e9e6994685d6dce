#pragma once
#include <boost/describe.hpp>

namespace citywalk {

// Rows and columns are told apart by / 3 and % 3.
enum class Alignment {
  UpperLeft,
  UpperCenter,
  UpperRight,
  MiddleLeft,
  MiddleCenter,
  MiddleRight,
  LowerLeft,
  LowerCenter,
  LowerRight
};
BOOST_DESCRIBE_ENUM(Alignment, UpperLeft, UpperCenter, UpperRight, MiddleLeft, MiddleCenter, MiddleRight,
                    LowerLeft, LowerCenter, LowerRight)

}  // namespace citywalk
