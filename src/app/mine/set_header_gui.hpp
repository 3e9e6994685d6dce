#pragma once
#include "app/mine/check_box.hpp"
#include "framework/screens/base_gui.hpp"
#include "ui/lists/list_note.hpp"

namespace citywalk {

// Chooses one of the server's head images.
class SetHeaderGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearStart() override;

 private:
  void select(int position) { index_ = position + 1; }
  Task<> confirm();

  Ref<CheckBox> heads;
  Ref<ListNote> empty;
  Ref<Node> btn;
  FIELDS(SetHeaderGui, BaseGui, heads, empty, btn)
  int index_ = 0;
};

}  // namespace citywalk
