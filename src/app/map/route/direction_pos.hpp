#pragma once
#include "host/stage/component.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// The end of a way on foot, with the name of the place.
class DirectionPos : public Component {
 public:
  void SetName(const std::string& name) {
    for (auto& label : {_posName1, _posName2})
      if (label) label->SetText(name);
  }

 private:
  Ref<Label> _posName1, _posName2;  // a layout may have one only
  FIELDS(DirectionPos, Component, _posName1, _posName2)
};

}  // namespace citywalk
