#pragma once
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// A row of small labels, made of a layout's `Tag`.
inline void ShowTags(ItemList& list, std::vector<std::string> tags) {
  if (!tags.empty() && tags.front().empty()) tags.clear();  // so the server says that there is none
  list.Fill(tags, [](const std::string& text, Node& tag) { tag.GetBelow<Label>().at(0)->SetText(text); });
}

}  // namespace citywalk
