#include "ui/lists/irregular_table_view_cell.hpp"

#include "framework/screens/component_extensions.hpp"
#include "host/stage/node_copy.hpp"

namespace citywalk {
HOST_COMPONENT(IrregularTableViewCell);

void IrregularTableViewCell::IsShow(bool shown) { ComponentExtensions::IntheScreen(node(), shown); }

void IrregularTableViewCell::OnCreate() {
  Init();
  sizeDelta = node().Size();
}

void IrregularTableViewCell::OnUpdate() {
  if (node().Size() == sizeDelta) return;
  sizeDelta = node().Size();
  OnChangeCellSize();
}

IrregularTableViewCell& AddCell(Node& original, Node& parent, int id) {
  Node& made = parent.Add(Copy(original));
  made.SetActive(false);
  auto& cell = made.GetOrAdd<IrregularTableViewCell>();
  cell.Id = id;
  return cell;
}

}  // namespace citywalk
