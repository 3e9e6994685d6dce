#pragma once
#include <string>
#include <string_view>

namespace citywalk {

// Writes a number in Chinese numerals: 101 is 一百零一, as an amount of money 壹佰零壹圆整.
class DigitToChnText {
 public:
  // `strDigit`: digits with at most one point and one sign, in front or behind.
  static std::string Convert(std::string_view strDigit, bool bToRMB);
};

}  // namespace citywalk
