#pragma once
#include "framework/base_gui.hpp"
#include "host/label.hpp"

namespace citywalk {

class AboutUsGui : public BaseGui {
 public:
  void Init() override;

 private:
  Ref<Label> edition;
  FIELDS(AboutUsGui, BaseGui, edition)
};

}  // namespace citywalk
