#pragma once
#include "host/data/fields.hpp"
#include "host/drawing/picture.hpp"
#include "host/stage/component.hpp"

namespace citywalk {

// Decides how the node and what is below are drawn.
class Canvas : public Component {
 public:
  // In another order than the tree's: higher ones later, all others count as 0.
  bool overrideSorting = false;
  int sortingOrder = 0;
  // Orders below it count among themselves only, so that nothing leaves its place.
  bool keepsOrders = false;
  // What is below comes as one picture, made when nothing changes there. That is quick where it moves, turns,
  // grows or fades as a whole: a marker on a map, a wheel.
  bool keepsPicture = false;
  FIELDS(Canvas, Component, overrideSorting, sortingOrder, keepsOrders, keepsPicture)

 private:
  friend class Screen;
  SharedPicture picture_;
  Rect area_;              // of the picture, in the node's coordinates
  float scale_ = 0;        // pixels for each unit
  float last_scale_ = 0;   // in the last frame
  std::size_t looks_ = 0;  // of the graphics below, as they were last seen
  bool touched_ = false;   // something below, since then
};

}  // namespace citywalk
