#pragma once
#include "host/controls/scroll_area.hpp"
#include "host/input/touch_area.hpp"

namespace citywalk {

// Content of this height that scrolls up and down in a view.
template <class Area = ScrollArea>
Area& AddList(Node& parent, glm::vec2 view_size, float height) {
  Node& view = parent.Add("list");
  view.SetSize(view_size);
  view.Add<TouchArea>();
  Node& content = view.Add("content");
  content.SetAnchors({0, 1}, {1, 1});
  content.SetPivot({0.5f, 1});
  content.SetSizeDelta({0, height});
  content.SetAnchoredPosition({0, 0});
  auto& area = view.Add<Area>();
  area.content = content;
  area.horizontal = false;
  return area;
}

}  // namespace citywalk
