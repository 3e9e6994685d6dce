#pragma once
#include "app/ar/cards/figure_setmeal_view.hpp"
#include "framework/screens/base_gui.hpp"
#include "ui/lists/list_note.hpp"

namespace citywalk {

// The cards of the journey that the visitor is on.
class JourneyFigureGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Ref<FigureSetmealView> setmealView;
  Ref<Label> journeyName;
  Ref<ListNote> nullFigureView;
  FIELDS(JourneyFigureGui, BaseGui, setmealView, journeyName, nullFigureView)
};

}  // namespace citywalk
