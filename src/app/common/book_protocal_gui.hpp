#pragma once
#include "framework/screens/gui_header.hpp"

namespace citywalk {

// A document of the web under a title: opened with its address, the title and its kind.
class BookProtocalGui : public BaseGui {
 public:
  void SetArgs() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearEnd() override;
  void OnDisappearStart() override;

 private:
  Ref<Node> top;
  FIELDS(BookProtocalGui, BaseGui, top)
  Ref<GuiHeader> header;
  std::string url, titleStr;
};

}  // namespace citywalk
