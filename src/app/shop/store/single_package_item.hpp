#pragma once
#include "app/town/lines/line_info.hpp"
#include "host/drawing/image.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// A package for visitors who have no line yet. Its button opens the package's page.
class SinglePackageItem : public Component {
 public:
  void SetData(const std::shared_ptr<TravelPackageRecomDto>& package, Scope& filling);

 private:
  Ref<Label> packageName;
  Ref<Image> packageImage;
  Ref<Node> unlock;
  Ref<ItemList> tagList;
  FIELDS(SinglePackageItem, Component, packageName, packageImage, unlock, tagList)
};

}  // namespace citywalk
