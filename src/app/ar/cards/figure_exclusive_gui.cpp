#include "app/ar/cards/figure_exclusive_gui.hpp"

#include "framework/screens/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(FigureExclusiveGui);

void FigureExclusiveGui::Init() {
  BaseGui::Init();
  OnClick("CloseBtn", {this, [this] {
                         GuiManager::Instance->Close(this);
                         GuiManager::Instance->Close("FigureDetailGui");  // the card beneath
                       }});
}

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
