#pragma once
#include "app/ar/cards/item_ctrl.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// The page of a card: [the exploration point where it is won, whether it was won in a search at home].
class FigureDetailGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearEnd() override;

 private:
  void show(Scope& opening);
  void talk();
  void exchange();
  void goToPoint();

  Ref<Node> content, owned, talkBtn, talkRedPoint, exclusiveBtn, talkAnalyzeBtn, exchangeBtn, gotolBtn,
      shareBtn;
  Ref<RawImage> figureBigIcon, figureSmallIcon;
  Ref<Label> nameText, kindText, placeText, introText, introOriginText, storyText, noUnlockText;
  FIELDS(FigureDetailGui, BaseGui, content, owned, talkBtn, talkRedPoint, exclusiveBtn, talkAnalyzeBtn,
         exchangeBtn, gotolBtn, shareBtn, figureBigIcon, figureSmallIcon, nameText, kindText, placeText,
         introText, introOriginText, storyText, noUnlockText)
  SharedFigure figure_;
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
