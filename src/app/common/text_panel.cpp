#include "app/common/text_panel.hpp"

namespace citywalk {
HOST_COMPONENT(TextPanel);

namespace {
constexpr std::string_view TitleStartLable = "<title>", TitleEndLable = "</title>";
}

void TextPanel::Open(std::string_view text, bool resetContent) {
  auto start = text.find(TitleStartLable), end = text.find(TitleEndLable);
  if (start != text.npos && end != text.npos && start < end) {
    start += TitleStartLable.size();
    SetTitle(std::string(text.substr(start, end - start)));
    text.remove_prefix(end + TitleEndLable.size());
    resetContent = true;
  }
  if (resetContent) explainContent->SetText(std::string(text));
  SheetPanel::Open();
}

}  // namespace citywalk
