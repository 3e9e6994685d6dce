#include "app/ar/cards/all_figure_gui.hpp"

#include "app/ar/cards/figure_collect_item.hpp"
#include "app/map/location/map_service.hpp"
#include "app/town/guide_ctrl.hpp"
#include "framework/screens/gui_manager.hpp"

namespace citywalk {
HOST_COMPONENT(AllFigureGui);

namespace {
struct Kind {
  FigureType Type;
  const char* Name;
};
constexpr Kind kKinds[] = {
    {FigureType::Building, "建筑"}, {FigureType::Person, "人物"}, {FigureType::Object, "物品"}};
}  // namespace

void AllFigureGui::Init() {
  BaseGui::Init();
  tabs->OnClick = {this, &AllFigureGui::show};
  OnClick("ThemeBtn", [] { GuiManager::Instance->Open("FigureSetMealGui"); });
  OnClick("BoxBtn", [] { GuiManager::Instance->Open("CollectExchangeGui"); });
  OnClick("ExpBtn", [] { GuideCtrl::Show(GuideType::Experience, {-1}); });
}

Task<> AllFigureGui::OnInitDataStart(Scope& opening) {
  co_await ItemCtrl::Instance->GetAllFigure();
  tabs->node().SetActive(ItemCtrl::Instance->AllFigure.has_value());
  expBtn->SetActive(!MapService::Instance->ExploreDtos().empty());
  tabs->Fill(kKinds, [](const Kind& kind) {
    auto cards = ItemCtrl::Instance->GetFiguresByType(kind.Type);
    return fmt::format("{}（{}/{}）", kind.Name, std::ranges::count(cards, true, &FigureResultDto::is_obtain),
                       cards.size());
  });
  int first = static_cast<int>(args.Get<ToggleType>(0, ToggleType::Figure_Person)) -
              static_cast<int>(ToggleType::Figure_Building);
  tabs->Choose(first >= 0 && first < std::ssize(kKinds) ? first : 1);
  co_await BaseGui::OnInitDataStart(opening);
}

void AllFigureGui::OnAppearEnd() {
  if (ItemCtrl::Instance->AllFigure) GuideCtrl::ShowOnce(*this, GuideType::AllFigure, {expBtn.Get()});
}

void AllFigureGui::show(int tab) {
  auto list = ItemCtrl::Instance->GetFiguresByType(kKinds[tab].Type);
  FigureCollectItem::ShowAll(*cards, list);
  cards->node().SetAnchoredPosition({0, 0});
  empty->Show(list, ItemCtrl::Instance->AllFigure.has_value());
}

}  // namespace citywalk
