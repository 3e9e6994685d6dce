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

 protected:
  void show(const std::string& code);

 private:
  Ref<Image> codeImage;
  Ref<Label> codeText;
  FIELDS(PackageCodeGui, BaseGui, codeImage, codeText)
};

// The code of a food voucher, and where it is redeemed: [the voucher's id].
class FoodCodeGui : public PackageCodeGui {
 public:
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Ref<Label> storeName, storeAddress;
  FIELDS(FoodCodeGui, PackageCodeGui, storeName, storeAddress)
};

}  // namespace citywalk
