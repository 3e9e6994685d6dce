#pragma once
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/drawing/image.hpp"

namespace citywalk {

// The poster of a gift that the server has pushed. Closing it takes the gift out of the queue.
class ActivityShowGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void Close() override;

 private:
  Ref<Image> souvenirBg;
  FIELDS(ActivityShowGui, BaseGui, souvenirBg)
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
