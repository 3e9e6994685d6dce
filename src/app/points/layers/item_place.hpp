#pragma once
#include "app/points/layers/item_point_base.hpp"

namespace citywalk {

// A sight, or a group of them with their number.
class ItemPlace : public ItemPointBase {
 public:
  void InitData() override;

 protected:
  std::string posInMapUI() const override;
  ClickPoiDto click() override;

 private:
  Ref<Label> togetherNum;
  Ref<Node> single, together;
  FIELDS(ItemPlace, ItemPointBase, togetherNum, single, together)
};

}  // namespace citywalk
