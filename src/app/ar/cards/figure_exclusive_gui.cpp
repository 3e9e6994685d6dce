#include "app/ar/cards/figure_exclusive_gui.hpp"

namespace citywalk {
HOST_COMPONENT(FigureExclusiveGui);

Task<> FigureExclusiveGui::OnInitDataStart(Scope& opening) {
  auto card = args.Need<SharedFigure>(0);
  nameText->SetText(card->name);
  introOriginText->SetText(card->intro_origin);
  introText->SetText(card->play_role_msg);
  figureSamllIcon->node().SetActive(!card->proper_img.empty());
  cachedTextures_.Show(opening, card->proper_img, figureSamllIcon, 200);
  co_await BaseGui::OnInitDataStart(opening);
}

}  // namespace citywalk
