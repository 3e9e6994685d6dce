#pragma once
#include "framework/screens/base_component.hpp"
#include "host/data/fields.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// A small line that tells what is loading.
class LodingTip : public BaseComponent {
 public:
  inline static Ref<LodingTip> Instance;
  void Show(const std::string& message, bool state);
  void OnCreate() override { Instance = this; }

 private:
  Ref<Label> textDetail;
  FIELDS(LodingTip, BaseComponent, textDetail)
};

}  // namespace citywalk
