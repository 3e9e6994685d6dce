#pragma once
#include "app/points/windows/instruction_pop.hpp"

namespace citywalk {

// Answers "ClickPoi": the map goes to the point, then its window opens.
class PointClicks : public BaseComponent {
 public:
  void Loaded() override;
  void OnUpdate() override;
  bool HasWindow() const { return instructionPop->HasWindow(); }

 private:
  void onClickPoi(const Args& args);
  void open(const SharedPoint& point, bool siteOpenPop);

  Ref<citywalk::InstructionPop> instructionPop;
  FIELDS(PointClicks, BaseComponent, instructionPop)
};

}  // namespace citywalk
