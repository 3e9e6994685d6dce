#pragma once
#include "host/text/label.hpp"
#include "ui/scrolling/sheet_panel.hpp"

namespace citywalk {

// An explanation. Its title may stand before the text: "<title>怎么用</title>到店出示".
class TextPanel : public SheetPanel {
 public:
  void Open(std::string_view text, bool resetContent = true);

 private:
  Ref<Label> explainContent;
  FIELDS(TextPanel, SheetPanel, explainContent)
};

}  // namespace citywalk
