#pragma once
#include "ui/lists/waterfall_table_view.hpp"

namespace citywalk {

// Stands above the records of a list and scrolls with them, as high as it is at the moment. It lies in the
// list's content.
class ListTop : public Component {
 public:
  Ref<WaterfallTableView> list;
  FIELDS(ListTop, Component, list)

  void OnLateUpdate() override { list->SetTop(node().Height()); }
};

}  // namespace citywalk
