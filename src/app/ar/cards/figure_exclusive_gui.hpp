#pragma once
#include "app/ar/cards/figure_music_false_player.hpp"
#include "app/town/records/figure_dto.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// What a card tells only to whoever holds it: [a shared FigureResultDto].
class FigureExclusiveGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnDisappearStart() override { stop(); }

 private:
  void play();
  void stop();

  Ref<Label> nameText, introOriginText, introText;
  Ref<RawImage> figureSamllIcon;
  Ref<FigureMusicFalsePlayer> player;
  FIELDS(FigureExclusiveGui, BaseGui, nameText, introOriginText, introText, figureSamllIcon, player)
  std::string audio_;
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
