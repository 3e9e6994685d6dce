#pragma once
#include "app/shop/owned/package_record_list.hpp"
#include "framework/screens/base_gui.hpp"
#include "ui/choices/toggle_group_panel.hpp"

namespace citywalk {

// What the visitor has bought and can still use.
class PlayToBeUsedGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void refresh();
  void showKind(int kind);

  Ref<PackageRecordList> records;
  Ref<ToggleGroupPanel> kinds;  // packages, food
  Ref<PageTableView> foods;
  FIELDS(PlayToBeUsedGui, BaseGui, records, kinds, foods)
};

// The same over the map, which it leaves as a still picture.
class PlayListGui : public PlayToBeUsedGui {
 public:
  void Init() override;
  void Close() override;

 private:
  void leave();
};

}  // namespace citywalk
