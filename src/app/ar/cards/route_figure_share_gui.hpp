#pragma once
#include "app/ar/cards/figure_set_meal_item_panel.hpp"
#include "app/rewards/sharing/share_gui.hpp"

namespace citywalk {

// How far the visitor has come with a set of cards, as a picture to share: [a shared
// FigureSetmealDetailResultDto].
class RouteFigureShareGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

  static Rect ShotRectOf(glm::vec2 frame, glm::vec2 canvas);  // without the frame's rim

 private:
  Task<> createSharePanel();

  Ref<UserShareInoView> userShareInoView;
  Ref<FigureSetMealItemPanel> figuresPanel;
  Ref<Node> figureBG;
  Ref<Label> process, location;
  FIELDS(RouteFigureShareGui, BaseGui, userShareInoView, figuresPanel, figureBG, process, location)
};

}  // namespace citywalk
