#pragma once
#include "app/points/windows/poi_base_view.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// A sight or a service point: picture, name, kind and a few words. A tap opens its page.
class PoiPlaceView : public PoiBaseView {
 public:
  inline static Ref<PoiPlaceView> Instance;
  void Init() override;

 protected:
  bool fill(const Args& record, Scope& shown) override;
  void onClose() override { Texture2DCacheTools::CleanTexture(cachedTextures_); }

 private:
  void show(Scope& shown, const auto& record, const std::string& kind);
  std::string page() const;  // that a tap opens; empty when there is none
  void openPage();

  Ref<Label> placeName, placeIntroduction, typeLable;
  Ref<RawImage> placeImage;
  Ref<Node> kind, more;
  FIELDS(PoiPlaceView, PoiBaseView, placeName, placeIntroduction, typeLable, placeImage, kind, more)

  SharedPlace placeDto_;
  SharedPublicPlace publicPlace_;
  PointInfoWinType infoWinType_{};
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
