#pragma once
#include "framework/screens/base_gui.hpp"
#include "host/controls/toggle.hpp"

namespace citywalk {

// How the chosen line is told: to be heard and seen, only heard, or only seen.
class SelectInteractiveModeGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void confirm();

  std::vector<Ref<Toggle>> toggles;  // in the order of the modes
  FIELDS(SelectInteractiveModeGui, BaseGui, toggles)
};

}  // namespace citywalk
