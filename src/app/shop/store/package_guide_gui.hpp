#pragma once
#include "framework/screens/base_gui.hpp"

namespace citywalk {

enum class PackageGuideType { Explain, SelfHelp };

// After a login: where tours are to be had, or, for whoever has received one, where it waits.
class PackageGuideGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void leave();

  Ref<Node> frame1, frame2;
  FIELDS(PackageGuideGui, BaseGui, frame1, frame2)
};

}  // namespace citywalk
