#include "app/ar/cards/figure_set_meal_enter.hpp"

#include "app/story/dialogue/dialog_options_red_ctrl.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"

namespace citywalk {
HOST_COMPONENT(FigureSetMealEnter);

void FigureSetMealEnter::OnCreate() {
  Core::Instance->AddObserver(NotificationName::OnDialogOptionTipChange,
                              {this, [this](const Args& args) { redTipsObj->SetActive(args.Get<bool>(0)); }});
}

void FigureSetMealEnter::OnEnable() { redTipsObj->SetActive(DialogOptionsRedCtrl::Instance->NeedRedTip()); }

}  // namespace citywalk
