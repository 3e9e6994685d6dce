#pragma once
#include "framework/screens/base_gui.hpp"
#include "host/text/label.hpp"

namespace citywalk {

class AboutUsGui : public BaseGui {
 public:
  void Init() override;

 private:
  Ref<Label> edition;
  FIELDS(AboutUsGui, BaseGui, edition)
};

}  // namespace citywalk
