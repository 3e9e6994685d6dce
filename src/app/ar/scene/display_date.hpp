#pragma once
#include "host/data/fields.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// Four digits in which the years go by, from this one to a figure's.
class DisplayDate : public Component {
 public:
  static bool IsYear(const std::string& bri_date);
  void SetYearSprites();                     // this year
  void OnDisplayNum(int order, char digit);  // takes the place of the one before

 private:
  std::vector<Ref<Label>> diaplayDateNums;
  FIELDS(DisplayDate, Component, diaplayDateNums)
};

}  // namespace citywalk
