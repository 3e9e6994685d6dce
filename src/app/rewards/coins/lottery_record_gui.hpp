#pragma once
#include "framework/screens/base_gui.hpp"
#include "host/text/label.hpp"
#include "records/awards.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/lists/list_note.hpp"

namespace citywalk {

class LotteryRecordItem : public Component {
 public:
  void SetData(int index, const LotteryRecordDto& record);

 private:
  Ref<Label> index, contentText, time;
  FIELDS(LotteryRecordItem, Component, index, contentText, time)
};

// What the visitor has won on the wheel.
class LotteryRecordGui : public BaseGui {
 public:
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Ref<ItemList> records;
  Ref<ListNote> nullRecord;
  FIELDS(LotteryRecordGui, BaseGui, records, nullRecord)
};

}  // namespace citywalk
