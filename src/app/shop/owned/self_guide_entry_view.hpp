#pragma once
#include "app/shop/records/received_package.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

class SelfGuideEntryViewItem : public Component {
 public:
  void Show(const TravelPackage& package, bool first, Scope& filling);

 private:
  Ref<Node> HotGo, NewGo, NumView;
  Ref<RawImage> Icon;
  Ref<Label> ItemName;
  FIELDS(SelfGuideEntryViewItem, Component, HotGo, NewGo, NumView, Icon, ItemName)
  Texture2DCacheTools::Names pictures_;
};

// A strip with the first of the packages that the visitor still has; it unfolds to three of them.
class SelfGuideEntryView : public Component {
 public:
  Task<> LoadData();
  void Show(const std::vector<std::shared_ptr<TravelPackage>>& packages);
  void ShowAll();

  void OnCreate() override;
  void OnEnable() override;

 private:
  void fold();

  Ref<ItemList> items;
  Ref<Node> arrowGo, topView;
  float rowHeight = 0;
  FIELDS(SelfGuideEntryView, Component, items, arrowGo, topView, rowHeight)
  int dataCount_ = 0;
  bool isShowAll_ = false;
};

}  // namespace citywalk
