#pragma once
#include "host/base/alignment.hpp"
#include "host/data/fields.hpp"
#include "host/stage/component.hpp"

namespace citywalk {

struct Padding {
  float Left = 0, Right = 0, Top = 0, Bottom = 0;
  bool operator==(const Padding&) const = default;
};
// "20" for all sides, "20 10" for the sides and the ends, "left right top bottom".
bool ReadText(std::string_view text, Padding& padding);

// Places the active children of its node. A child keeps its own size unless the group's class says otherwise;
// one with a fitter has the fitter's.
class LayoutGroup : public Component {
 public:
  Padding padding;
  Alignment childAlignment = Alignment::UpperLeft;
  FIELDS(LayoutGroup, Component, padding, childAlignment)

  // From code, so that the change is seen
  void SetPadding(Padding value);

  float PreferredWidth() const override { return preferred(0); }
  float PreferredHeight() const override { return preferred(1); }

 protected:
  virtual float preferred(int axis) const = 0;
  std::vector<Node*> children() const;
  static float fittedSize(Node& child, int axis);
  float before(int axis) const { return axis == 0 ? padding.Left : padding.Top; }
  float around(int axis) const {
    return axis == 0 ? padding.Left + padding.Right : padding.Top + padding.Bottom;
  }
  float room(int axis) const { return node().Size()[axis] - around(axis); }
  // Where something of this size begins in the given room.
  float aligned(int axis, float room, float size) const;
};

// One behind the other along an axis.
class LineLayout : public LayoutGroup {
 public:
  float spacing = 0;
  bool controlWidth = false, controlHeight = false;  // children get the size that they would like
  bool expandWidth = false, expandHeight = false;    // children share what room is left
  FIELDS(LineLayout, LayoutGroup, spacing, controlWidth, controlHeight, expandWidth, expandHeight)

  void SetSpacing(float value);
  void Arrange(int axis) override;

 protected:
  explicit LineLayout(int along) : along_(along) {}
  float preferred(int axis) const override;

 private:
  bool controls(int axis) const { return axis == 0 ? controlWidth : controlHeight; }
  bool expands(int axis) const { return axis == 0 ? expandWidth : expandHeight; }
  float sizeOf(Node& child, int axis) const;
  void arrangeAlong(const std::vector<Node*>& children);
  void arrangeAcross(const std::vector<Node*>& children);
  int along_;
};

class HorizontalLayout : public LineLayout {
 public:
  HorizontalLayout() : LineLayout(0) {}
};

class VerticalLayout : public LineLayout {
 public:
  VerticalLayout() : LineLayout(1) {}
};

// Cells of one size, row by row.
class GridLayout : public LayoutGroup {
 public:
  glm::vec2 cellSize{100}, spacing{0};
  int columns = 0;  // 0: as many as fit
  FIELDS(GridLayout, LayoutGroup, cellSize, spacing, columns)

  void Arrange(int axis) override;

 protected:
  float preferred(int axis) const override;

 private:
  int columnsIn(float width) const;
};

// Children of any size, in lines that break where the room ends.
class WrapLayout : public LayoutGroup {
 public:
  glm::vec2 spacing{0};
  FIELDS(WrapLayout, LayoutGroup, spacing)

  void Arrange(int axis) override;

 protected:
  float preferred(int axis) const override;

 private:
  struct Line {
    std::vector<Node*> Children;
    float Width = 0;
  };
  std::vector<Line> lines() const;
  static float heightOf(const Line& line);
};

// Groups leave the node where it is.
class IgnoreLayout final : public Component {};

}  // namespace citywalk
