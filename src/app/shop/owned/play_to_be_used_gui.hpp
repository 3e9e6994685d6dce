#pragma once
#include "app/shop/owned/package_record_list.hpp"
#include "framework/screens/base_gui.hpp"
#include "ui/choices/toggle_group_panel.hpp"

namespace citywalk {

// What the visitor has bought and can still use: [the tab], else the one they left.
class PlayToBeUsedGui : public BaseGui {
 public:
  void Init() override;
  void SetArgs() override;

 private:
  void choose(ToggleType tab);
  void showTab(int position);
  void refresh(const Args& changed);

  Ref<ToggleGroupPanel> togglePanel;
  Ref<PackageRecordList> records;
  Ref<Node> tours;
  Ref<PageTableView> foods;
  FIELDS(PlayToBeUsedGui, BaseGui, togglePanel, records, tours, foods)
};

// The packages alone, over the map, which it leaves as a still picture.
class PlayListGui : public BaseGui {
 public:
  void Init() override;
  void SetArgs() override { records->Load(); }
  void Close() override;

 private:
  void leave();

  Ref<PackageRecordList> records;
  FIELDS(PlayListGui, BaseGui, records)
};

}  // namespace citywalk
