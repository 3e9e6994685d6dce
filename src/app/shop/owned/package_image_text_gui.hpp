#pragma once
#include "app/shop/owned/package_image_text_view.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/controls/scroll_area.hpp"

namespace citywalk {

// The contents of a package: [its id, whether all variants are shown, else the id of the one].
class PackageImageTextGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void refresh(const Args& args);

  Ref<PackageImageTextView> view;
  Ref<ScrollArea> scroll;
  FIELDS(PackageImageTextGui, BaseGui, view, scroll)
};

}  // namespace citywalk
