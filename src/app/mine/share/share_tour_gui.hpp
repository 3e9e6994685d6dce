#pragma once
#include "app/shop/records/received_package.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// Gives a package to a friend, by a code in a message. Opened with the ReceivePackageDto.
class ShareTourGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Task<> share(Scope& opening, std::string code);

  Ref<Image> image;
  Ref<Label> price, packageName;
  FIELDS(ShareTourGui, BaseGui, image, price, packageName)
  ReceivePackageDto package_;
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
