#pragma once
#include <vector>

#include "host/stage/component.hpp"

namespace citywalk {

// Arranges the subtree now: its sizes can be read in the next line. Costs nothing where nothing changed.
// Works on inactive nodes too, as if they were shown.
void LayOutNow(Node& node);

// What the node's components and children would like; below zero: nothing.
float PreferredWidth(Node& node);
float PreferredHeight(Node& node);  // at the node's present width

// The layout pass, and what groups need of it.
class Arranger {
 public:
  static void LayOut(Node& node);
  static float Preferred(Node& node, int axis);
  // What a fitter on the node makes of it; below zero: there is none.
  static float OwnSize(Node& node, int axis);
  // Hangs a child from its parent's upper left corner, along one axis.
  static void Hang(Node& child, int axis, float inset, float size);

 private:
  static void arrange(Node& node, int axis);
  static void fit(Node& node, int axis, float size);
  static void resize(Node& node, int axis, float size);
  static void settle(Node& node, std::vector<Ref<Component>>& arranged);
};

}  // namespace citywalk
