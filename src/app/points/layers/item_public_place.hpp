#pragma once
#include "app/points/layers/item_point_base.hpp"

namespace citywalk {

// A service point. Those of the station that the visitor has reached stand out.
class ItemPublicPlace : public ItemPointBase {
 public:
  void InitData() override;
  void SetEffect(const Args& args);  // ids of service points

  void Loaded() override;

 protected:
  std::string posInMapUI() const override { return record().PosInMapUI(); }
  ClickPoiDto click() override;

 private:
  const PublicPlaceDto& record() const { return *point<DataPublic>().publicPlaceDto; }

  Ref<RawImage> icon;
  Ref<Node> effect;
  FIELDS(ItemPublicPlace, ItemPointBase, icon, effect)
};

}  // namespace citywalk
