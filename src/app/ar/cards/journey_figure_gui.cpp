#include "app/ar/cards/journey_figure_gui.hpp"

#include "app/main/main_footer.hpp"
#include "app/town/area/lbs_service.hpp"
#include "app/town/lines/line_service.hpp"

namespace citywalk {
HOST_COMPONENT(JourneyFigureGui);

void JourneyFigureGui::Init() {
  BaseGui::Init();
  OnClick("BookBtn", [] { MainFooter::LeadToLines(); });
  OnClick("SelfTravelBtn", [] { MainFooter::LeadTo(FooterPanelType::ScenicSpot); });
}

Task<> JourneyFigureGui::OnInitDataStart(Scope& opening) {
  LineService& lines = *LineService::Instance;
  auto line = co_await lines.GetChooseLine();
  SharedSetMeal set;
  if (line)
    set = (co_await LBSService::Instance->GetSetMeal(CollectionType::JourneyCollection,
                                                     line->user_travel_package_id, 0))
              .value_or(nullptr);
  setmealView->node().SetActive(set != nullptr);
  bool chosen = lines.HaveRouteLine();  // also when the list of lines can't be had
  journeyName->SetText(set ? "当前行程：" + set->name : chosen ? "当前行程" : "当前行程：暂无");
  nullFigureView->Show(!chosen, chosen && !set);
  if (set) setmealView->SetData(*set, CollectionType::JourneyCollection, line->user_travel_package_id);
  co_await BaseGui::OnInitDataStart(opening);
}

}  // namespace citywalk
