/*
 * Computes where a group's children go, one axis at a time: 0 is width, 1 is height. preferred
 * tells what size the group would like, and Arrange hangs the children from the same child sizes.
 * A negative size from Arranger means that there is none. Grids and wrapping lines get their rows
 * from the node's present width, so that must be settled before heights are.
 */
#include "host/layout/layout_groups.hpp"

#include <numeric>
#include <sstream>

#include "host/layout/arranger.hpp"

namespace citywalk {

HOST_COMPONENT(HorizontalLayout);
HOST_COMPONENT(VerticalLayout);
HOST_COMPONENT(GridLayout);
HOST_COMPONENT(WrapLayout);
HOST_COMPONENT(IgnoreLayout);

bool ReadText(std::string_view text, Padding& padding) {
  std::istringstream in{std::string(text)};
  in.imbue(std::locale::classic());
  std::vector<float> sides;
  for (float side; in >> side;) sides.push_back(side);
  // Reading also stops at a word that is no number, but short of the end, so "20 x" is refused. On
  // failure padding is untouched.
  if (!in.eof()) return false;
  if (sides.size() == 1) sides.resize(2, sides[0]);
  if (sides.size() == 2) sides = {sides[0], sides[0], sides[1], sides[1]};
  // None, three or more than four numbers fail.
  if (sides.size() != 4) return false;
  padding = {sides[0], sides[1], sides[2], sides[3]};
  return true;
}

void LayoutGroup::SetPadding(Padding value) {
  if (padding == value) return;
  padding = value;
  node().Touch();
}

std::vector<Node*> LayoutGroup::children() const {
  std::vector<Node*> found;
  for (auto& child : node().Children())
    if (child->ActiveSelf() && !child->Get<IgnoreLayout>()) found.push_back(child.get());
  return found;
}

float LayoutGroup::fittedSize(Node& child, int axis) {
  float own = Arranger::OwnSize(child, axis);
  return own >= 0 ? own : child.Size()[axis];
}

float LayoutGroup::aligned(int axis, float room, float size) const {
  // Alignment values count through three rows of three: 5 is column 2 of row 1, so all spare room
  // goes in front in width and half of it in height.
  int place = static_cast<int>(childAlignment);
  return (room - size) * static_cast<float>(axis == 0 ? place % 3 : place / 3) / 2;
}

void LineLayout::SetSpacing(float value) {
  if (spacing == value) return;
  spacing = value;
  node().Touch();
}

float LineLayout::sizeOf(Node& child, int axis) const {
  // A size of its own wins, then a child that the group leaves alone keeps its size, then its wish
  // counts. Without a wish, an expanding child starts from 0 and gets its share in arrangeAlong.
  if (float own = Arranger::OwnSize(child, axis); own >= 0) return own;
  bool stretched = child.Stretched(axis);
  if (!controls(axis) && !expands(axis) && !stretched) return child.Size()[axis];
  float wish = Arranger::Preferred(child, axis);
  if (wish >= 0) return wish;
  return expands(axis) || stretched ? 0 : child.Size()[axis];
}

float LineLayout::preferred(int axis) const {
  float total = 0, widest = 0;
  auto all = children();
  for (Node* child : all) {
    float size = sizeOf(*child, axis);
    total += size;
    widest = std::max(widest, size);
  }
  if (axis != along_) return widest + around(axis);
  // As an int the count of gaps is -1 for an empty group, not a huge number, and becomes 0.
  return total + around(axis) + spacing * std::max<int>(all.size() - 1, 0);
}

void LineLayout::Arrange(int axis) {
  if (axis == along_)
    arrangeAlong(children());
  else
    arrangeAcross(children());
}

namespace {

// How wide the widest may be so that all fit together.
float Limit(std::vector<float> sizes, float room) {
  std::ranges::sort(sizes);
  // Small ones come first, as what they leave goes to the rest. Sizes 20, 50, 90 in 120: 20 is
  // within 40, 50 within 100 / 2, and 90 is over the last 50, which is the limit.
  for (size_t i = 0; i < sizes.size(); ++i) {
    float share = room / (sizes.size() - i);
    if (sizes[i] > share) return std::max(share, 0.0f);
    room -= sizes[i];
  }
  return std::numeric_limits<float>::max();
}

}  // namespace

// In a row that is too narrow the widest children give way, since a text can take more lines.
void LineLayout::arrangeAlong(const std::vector<Node*>& all) {
  std::vector<float> sizes, yielding;
  float left = room(along_) - spacing * std::max<int>(all.size() - 1, 0);
  for (Node* child : all) {
    left -= sizes.emplace_back(sizeOf(*child, along_));
    if (Arranger::OwnSize(*child, along_) < 0) yielding.push_back(sizes.back());
  }
  if (left < 0 && along_ == 0 && controlWidth) {
    // The room for those that yield: with 30 too little and yielding 50 and 100 it is 120, so 50
    // stays and the other is limited to 70.
    float limit = Limit(yielding, left + std::accumulate(yielding.begin(), yielding.end(), 0.0f));
    for (size_t i = 0; i < all.size(); ++i)
      if (sizes[i] > limit && Arranger::OwnSize(*all[i], along_) < 0)
        left += sizes[i] - std::exchange(sizes[i], limit);
  }
  // An equal share for every child, also one with a size of its own.
  float more = left > 0 && expands(along_) ? left / all.size() : 0;
  float at = before(along_) + (more > 0 ? 0 : aligned(along_, left, 0));
  for (size_t i = 0; i < all.size(); ++i) {
    Arranger::Hang(*all[i], along_, at, sizes[i] + more);
    at += sizes[i] + more + spacing;
  }
}

void LineLayout::arrangeAcross(const std::vector<Node*>& all) {
  int axis = 1 - along_;
  for (Node* child : all) {
    float size = Arranger::OwnSize(*child, axis);
    bool fitted = size >= 0;
    if (!fitted) {
      if (child->AnchorMin()[axis] != child->AnchorMax()[axis] && around(axis) == 0)
        continue;  // its own margins count
      size = child->Stretched(axis) || expands(axis) ? room(axis) : sizeOf(*child, axis);
      // A wish of 130 in a room of 100 becomes 100.
      if (controls(axis)) size = std::min(size, room(axis));
    }
    Arranger::Hang(*child, axis, before(axis) + aligned(axis, room(axis), size), size);
  }
}

int GridLayout::columnsIn(float width) const {
  if (columns > 0) return columns;
  // The last column has no gap behind it, hence the added spacing: width 320, cells of 100 and
  // spacing 10 give 330 / 110 = 3. The small extra keeps rounding from costing a column. At least
  // 1, since the row count divides by this.
  return std::max(1, static_cast<int>((width + spacing.x + 0.01f) / (cellSize.x + spacing.x)));
}

float GridLayout::preferred(int axis) const {
  int count = children().size();
  // Without fixed columns the group would like all cells in one row, but its height follows from
  // the present width: 7 children in 3 columns make 3 rows.
  int across = axis == 0 && columns == 0 ? count : std::min(count, columnsIn(room(0)));
  int cells = axis == 0 || count == 0 ? across : (count + across - 1) / across;
  return around(axis) + cells * cellSize[axis] + std::max(cells - 1, 0) * spacing[axis];
}

void GridLayout::Arrange(int axis) {
  auto all = children();
  int across = columnsIn(room(0));
  int count = all.size(), cells = axis == 0 ? std::min(count, across) : (count + across - 1) / across;
  float step = cellSize[axis] + spacing[axis];
  float begin = before(axis) + aligned(axis, room(axis), cells * step - spacing[axis]);
  for (int i = 0; i < count; ++i)
    Arranger::Hang(*all[i], axis, begin + step * (axis == 0 ? i % across : i / across), cellSize[axis]);
}

std::vector<WrapLayout::Line> WrapLayout::lines() const {
  std::vector<Line> found;
  for (Node* child : children()) {
    float width = fittedSize(*child, 0);
    // A child wider than the room gets a line to itself, so no line stays empty.
    if (found.empty() || found.back().Width + spacing.x + width > room(0) + 0.01f) found.emplace_back();
    Line& line = found.back();
    line.Width += width + (line.Children.empty() ? 0 : spacing.x);
    line.Children.push_back(child);
  }
  return found;
}

float WrapLayout::heightOf(const Line& line) {
  float height = 0;
  for (Node* child : line.Children) height = std::max(height, fittedSize(*child, 1));
  return height;
}

float WrapLayout::preferred(int axis) const {
  // Starts one gap short, as each child or line adds one. With none of them, max brings back the
  // bare padding.
  float total = around(axis) - spacing[axis];
  if (axis == 0)
    for (Node* child : children()) total += fittedSize(*child, 0) + spacing.x;
  else
    for (auto& line : lines()) total += heightOf(line) + spacing.y;
  return std::max(total, around(axis));
}

void WrapLayout::Arrange(int axis) {
  auto all = lines();
  if (axis == 0) {
    for (auto& line : all) {
      float at = before(0) + aligned(0, room(0), line.Width);
      for (Node* child : line.Children) {
        float width = fittedSize(*child, 0);
        Arranger::Hang(*child, 0, at, width);
        at += width + spacing.x;
      }
    }
    return;
  }
  // In height the lines are aligned as one block and each child within its own line; in width each
  // line is aligned by itself.
  float at = before(1) + aligned(1, room(1), preferred(1) - around(1));
  for (auto& line : all) {
    float height = heightOf(line);
    for (Node* child : line.Children) {
      float own = fittedSize(*child, 1);
      Arranger::Hang(*child, 1, at + aligned(1, height, own), own);
    }
    at += height + spacing.y;
  }
}

}  // namespace citywalk
