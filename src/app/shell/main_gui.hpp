#pragma once
#include "framework/base_gui.hpp"
#include "host/label.hpp"
#include "host/raw_image.hpp"

namespace citywalk {

// The main screen: who is here, and the ways on.
class MainGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void askToLogOut();

  Ref<RawImage> head;
  Ref<Label> nickname, signature, level;
  FIELDS(MainGui, BaseGui, head, nickname, signature, level)
};

}  // namespace citywalk
