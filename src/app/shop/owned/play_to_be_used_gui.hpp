#pragma once
#include "app/shop/owned/package_record_list.hpp"
#include "framework/screens/base_gui.hpp"

namespace citywalk {

// What the visitor has bought and can still use.
class PlayToBeUsedGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void refresh();

  Ref<PackageRecordList> records;
  FIELDS(PlayToBeUsedGui, BaseGui, records)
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
