#pragma once
#include "framework/screens/base_gui.hpp"

namespace citywalk {

// A document of the web under a title: opened with its address, the title and its kind.
class BookProtocalGui : public BaseGui {
 public:
  void SetArgs() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearEnd() override;
  void OnDisappearStart() override;

 protected:
  std::string url_, titleStr_;
  float footer_ = 0;  // what the page leaves free below it
};

}  // namespace citywalk
