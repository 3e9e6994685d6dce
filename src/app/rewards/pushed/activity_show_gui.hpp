#pragma once
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// A gift that the server has told of: its poster.
class ActivityShowGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnDisappearStart() override;

 private:
  Ref<RawImage> souvenirBg;
  Ref<Label> souvenirName;
  FIELDS(ActivityShowGui, BaseGui, souvenirBg, souvenirName)
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
