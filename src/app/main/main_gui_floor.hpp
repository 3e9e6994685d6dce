#pragma once
#include "app/main/single_floor.hpp"
#include "framework/kernel/args.hpp"
#include "host/controls/scroll_area.hpp"
#include "host/drawing/image.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// The floors of an area under a roof, the highest on top. A tap brings another floor's map.
class MainGuiFloor : public Component {
 public:
  void Init();                   // for the current area
  void SetStartFloor();          // marks the floor that the area is on
  void SetNotSelect(int order);  // all but the floor of this order
  void SetFloorBg();

  std::vector<Ref<SingleFloor>> singleFloors;  // from the top
  Ref<SingleFloor> singleFloor;                // drawn last

  Ref<Image> floorBg;
  Ref<ItemList> itemList;
  Ref<ScrollArea> rows;
  SharedPicture floor2, floor3, floor4, floor5;  // the ground for so many floors
  FIELDS(MainGuiFloor, Component, floorBg, itemList, rows, floor2, floor3, floor4, floor5)

  void OnCreate() override;
};

}  // namespace citywalk
