#pragma once
#include "framework/screens/base_gui.hpp"
#include "host/controls/input_field.hpp"

namespace citywalk {

// Asks for a nickname, after a word on what it is for.
class SetNickNameGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Task<> setName();

  Ref<Node> frame, setGuide;
  Ref<InputField> inputfield;
  FIELDS(SetNickNameGui, BaseGui, frame, setGuide, inputfield)
};

}  // namespace citywalk
