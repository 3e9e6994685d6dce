#pragma once
#include "host/text/label.hpp"
#include "records/scenics.hpp"

namespace citywalk {

class MainGuiFloor;

// One floor of the floor bar.
class SingleFloor : public Component {
 public:
  void Init(const MapFloorLayer& mapFloorLayer, MainGuiFloor* bar);
  void SelectFloor(Node* tapped = nullptr);  // a tap also brings the floor's map
  void SetNotSelect(bool isMoveLine);
  void IsGroundFloor();
  void SetStartFloor();

  bool isSelect = false, isGroundFloor = false;
  int order = 0;
  Ref<MainGuiFloor> mainGuiFloor;

  Ref<Node> select, line;
  Ref<Label> floorNum;
  FIELDS(SingleFloor, Component, select, line, floorNum)

 private:
  void mark(bool chosen);
  void moveLine(float y);
};

}  // namespace citywalk
