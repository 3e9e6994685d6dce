#pragma once
#include "app/ar/explore/figure_dto.hpp"
#include "app/story/dialogue/dialogues.hpp"
#include "framework/kernel/controller_base.hpp"

namespace citywalk {

// "MapCtrl": what the map shows, and what others ask about the chosen line.
class MapCtrl : public ControllerBase {
 public:
  inline static Ref<MapCtrl> Instance;

  // Questions about the chosen line
  static bool CheckPointIsComplete(OptionPointType optionPointType, int pointId);
  static bool CheckFigureIsGet(int exploreId);  // the card of that point
  static bool CheckDlgIsComplete(int dlgId);
};

}  // namespace citywalk
