#pragma once
#include "app/rewards/sharing/third_share_gui.hpp"
#include "app/shop/records/received_package.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// Gives a package to a friend: [the received package].
class ShareTourGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Task<> offer(std::string packageName, std::string code);
  void onShareSuccess();

  Ref<RawImage> image;
  Ref<Label> price, name;
  FIELDS(ShareTourGui, BaseGui, image, price, name)
  int codePackageId_ = 0;
  Ref<ThirdShareGui> thirdShareGui_;
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
