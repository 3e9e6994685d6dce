#pragma once
#include "host/stage/part.hpp"
#include "ui/lists/irregular_table_view_cell.hpp"
#include "ui/lists/row_pool.hpp"

namespace citywalk {

// A short list whose rows are cells of varying size.
class IrregularItemList : public RowPool {
 public:
  Ref<IrregularTableViewCell> ItemTemplate;
  FIELDS(IrregularItemList, RowPool, ItemTemplate)

  void ResetByPos();                     // all out of view, still active
  void ResetByDataCount(int dataCount);  // switches off those behind

  // `draw` takes the data and the cell
  template <class T, class Draw>
  void Refresh(int index, const T& data, const Draw& draw, bool isActive = true) {
    Node& row = *use(index, isActive);
    RowFilling::Begin(row);
    draw(data, Part<IrregularTableViewCell>(row));
    finish(index);
  }

 protected:
  Node* original() const override { return ItemTemplate ? &ItemTemplate->node() : nullptr; }
};

}  // namespace citywalk
