#pragma once
#include "framework/screens/guide_view_base.hpp"

namespace citywalk {

// A search for a figure that is tried at home: it begins at the reminder, and at its end the visitor may try
// it once more.
class ExperienceGuide : public GuideViewBase {
 public:
  void OnCreate() override;
  void SetData(const Args& data) override;  // guide type, exploration id: -1 for the one meant for this

 private:
  Task<> begin(int exploration);
  void ended();
  void leave();
};

}  // namespace citywalk
