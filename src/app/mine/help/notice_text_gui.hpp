#pragma once
#include "app/common/text_panel.hpp"
#include "framework/screens/base_gui.hpp"

namespace citywalk {

// A notice over the present page; opened with its title and text.
class NoticeTextGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Ref<TextPanel> notice;
  FIELDS(NoticeTextGui, BaseGui, notice)
};

}  // namespace citywalk
