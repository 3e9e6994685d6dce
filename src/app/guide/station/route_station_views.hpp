#pragma once
#include "framework/kernel/event_records.hpp"
#include "framework/screens/base_component.hpp"
#include "host/data/fields.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

BOOST_DESCRIBE_ENUM(LinePanelType, Null, List, Detail, Package, None)

// One of the things that the sheet of lines shows.
class RouteStationBaseView : public BaseComponent {
 public:
  LinePanelType MyViewType{};
  Ref<Node> ScrollRectContent;
  FIELDS(RouteStationBaseView, BaseComponent, MyViewType, ScrollRectContent)

  virtual void SetMyData(const Args& args) {}  // of "line_RefreshData"
};

// The visitor has no line, and nothing to recommend.
class RouteStationNullView : public RouteStationBaseView {
 public:
  void OnCreate() override;

 private:
  Ref<Node> GotoPackage;
  FIELDS(RouteStationNullView, RouteStationBaseView, GotoPackage)
};

// Rows to choose from. A finger shows what to touch first, until something is touched.
class RouteStationRowsView : public RouteStationBaseView {
 public:
  void OnUpdate() override;

 protected:
  void showFinger(int row);  // none for -1
  Ref<ItemList> itemList;

 private:
  Ref<Node> fingureGb;
  std::string fingerAt;  // in the row
  Ref<Node> pointedAt_;
  FIELDS(RouteStationRowsView, RouteStationBaseView, itemList, fingureGb, fingerAt)
};

class RouteStationListView : public RouteStationRowsView {
 public:
  void SetMyData(const Args& args) override;
};

// Packages that have lines
class RouteStationPackageView : public RouteStationRowsView {
 public:
  void SetMyData(const Args& args) override;
};

}  // namespace citywalk
