#pragma once
#include "app/guide/arrival/task_panel.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// Cards that the visitor has to find. With all of them they get the clue.
class CollectionPopup : public TaskPanel {
 private:
  void show(Scope& opening) override;
  void submit() override { solve(); }

  Ref<ItemList> itemList;
  FIELDS(CollectionPopup, TaskPanel, itemList)
};

}  // namespace citywalk
