#include "app/ar/cards/figure_set_meal_item_panel.hpp"

namespace citywalk {
HOST_COMPONENT(FigureItem);
HOST_COMPONENT(FigureSetMealItemPanel);

void FigureItem::Show(const SharedFigure& card, Scope& filling) {
  FigureId = card->id;
  if (auto place = card->Pos()) node().SetAnchoredPosition({place->x, -place->y});
  SetLight(card->is_obtain);
  Texture2DCacheTools::CleanTexture(cachedTextures_);
  Texture2DCacheTools::DrawImage(filling, card->icon_for_set_meal, icon, cachedTextures_, 168);
}

void FigureSetMealItemPanel::ShowFigures(const FigureSetmealDetailResultDto& set, int readyToActive) {
  filling_.End();
  Texture2DCacheTools::CleanTexture(cachedTextures_);
  Texture2DCacheTools::DrawImage(filling_, set.background, background, cachedTextures_);
  figures->Fill(set.figures.value_or(std::vector<SharedFigure>()), &FigureItem::Show);
  for (auto* item : figures->node().GetBelow<FigureItem>())
    if (item->FigureId == readyToActive) item->SetLight(false);
}

}  // namespace citywalk
