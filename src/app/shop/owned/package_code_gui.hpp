#pragma once
#include "framework/screens/base_gui.hpp"
#include "host/drawing/image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// The code with which an item of a bought package is redeemed: [its user_package_item_id].
class PackageCodeGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Ref<Image> codeImage;
  Ref<Label> codeText;
  FIELDS(PackageCodeGui, BaseGui, codeImage, codeText)
};

}  // namespace citywalk
