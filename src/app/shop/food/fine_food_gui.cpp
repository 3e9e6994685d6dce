#include "app/shop/food/fine_food_gui.hpp"

#include "app/points/area/lbs_service.hpp"
#include "app/shop/service/self_guide_tour_service.hpp"
#include "framework/device/audio_manager.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/text/general_text.hpp"
#include "framework/utils/utils.hpp"
#include "ui/text/text_line_extensions.hpp"

namespace citywalk {
HOST_COMPONENT(FineFoodItem);
HOST_COMPONENT(FineFoodGui);

namespace {

constexpr int kFood = 1;  // among the kinds of categories
constexpr PackageTourConditionSortType kSorts[] = {PackageTourConditionSortType::Default,
                                                   PackageTourConditionSortType::SaleNum,
                                                   PackageTourConditionSortType::GoodRreview};

}  // namespace

void FineFoodItem::SetData(const SharedFood& food, Scope& filling) {
  title->SetText(food->name);
  price->SetText(fmt::format(GeneralText::PriceFormat1, fmt::format("{:.7g}", food->price)));
  saleNum->SetText(fmt::format(GeneralText::SaleFormat, Utils::MoreNumber(food->sale_num)));
  supplierText->SetText(food->category_name);
  recommendGo->SetActive(food->is_recom);
  hotGo->SetActive(food->is_hot);
  labelList->Fill(food->tag, [](const std::string& tag, citywalk::Node& chip) {
    chip.Find("Text")->Get<Label>()->SetText(tag);
  });
  Texture2DCacheTools::CleanTexture(cachedTextures_);
  Texture2DCacheTools::DrawImage(filling, food->image, icon, cachedTextures_, 686);
  EventTriggerListener::Get(node()).OnClickCallback = [id = food->id](citywalk::Node*) {
    AudioManager::Instance().PlayAudio("Click");
    GuiManager::Instance->Open("FoodDetailGui", {id});
  };
}

void FineFoodGui::Init() {
  BaseGui::Init();
  OnClick("SelectAreaBtn", [] { GuiManager::Instance->Open("ChangeCityGui"); });
  OnClick("SearchFineFoodBtn", [] { GuiManager::Instance->Open("SearchFineFoodGui"); });
  OnClick("PhoneBtn", [] { TipManager::Instance->ShowMessagePanel(); });
  OnClick("ScreeningBtn", {this, [this] { screeningView->Show(); }});
  typeList->OnClick = {this, [this](int kind) {
                         parameters.cate_id = categories_.at(kind).id;
                         refreshFoodList();
                       }};
  sorts->OnClick = {this, [this](int order) {
                      parameters.sort = kSorts[order];
                      refreshFoodList();
                    }};
  sorts->Init();
  screeningView->RefreshView = {this, [this](const SelfGuideScreeningView::Choices& chosen) {
                                  auto& areas = SelfGuideTourService::Instance->CityScenicesLists;
                                  auto city = chosen.find("city");
                                  auto area = areas.find(city == chosen.end() ? 0 : city->second);
                                  parameters.scenic_id = area == areas.end() ? 0 : area->second->id;
                                  screeningSign->SetActive(parameters.scenic_id != 0);
                                  refreshFoodList();
                                }};
  AddObserver(NotificationName::Package_RefreshWhenChangeCity, {this, [this](const Args&) {
                                                                  if (!IsOpened) return;
                                                                  city_.End();
                                                                  refreshCity(city_);
                                                                }});
}

Task<> FineFoodGui::OnInitDataStart(Scope& opening) {
  co_await refreshCity(opening);
  co_await BaseGui::OnInitDataStart(opening);
  PostNotification(NotificationName::Line_ClosePanel);
}

// Each city begins with all that it offers. Without its kinds of food there is only "全部".
Task<> FineFoodGui::refreshCity(Scope& showing) {
  auto& lbs = *LBSService::Instance;
  currentArea->SetText(TextLineExtensions::AstrictText(lbs.CityName(), 3));
  parameters = {.scenic_id = -1, .city_id = lbs.CityCode(), .cate_id = -1};
  screeningSign->SetActive(false);
  auto& service = *SelfGuideTourService::Instance;
  categories_ = {{.id = -1, .name = "全部"}};
  if (auto kinds = co_await service.GetCategorysByType(kFood, 100))
    for (auto& kind : *kinds) categories_.push_back(*kind);
  typeList->Fill(categories_, &CategoryInfo::name);
  screeningView->Reset();
  if (auto areas = co_await service.GetTicketConditionData(parameters.city_id))
    screeningView->Init(SelfGuideTourService::TicketPlay, *areas);
  typeList->Choose(0);
  sorts->Choose(0);
}

void FineFoodGui::refreshFoodList() {
  waterFlowView->Show(
      [query = parameters](int page, int limit) mutable {
        query.page = page;
        query.limit = limit;
        return SelfGuideTourService::Instance->GetFoodList(query);
      },
      &FineFoodItem::SetData);
}

}  // namespace citywalk
