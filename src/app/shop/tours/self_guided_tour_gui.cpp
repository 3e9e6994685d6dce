#include "app/shop/tours/self_guided_tour_gui.hpp"

#include "app/points/area/change_city_gui.hpp"
#include "app/points/weather/weather_gui.hpp"
#include "app/points/weather/weather_service.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/gui_manager.hpp"
#include "ui/media/puzzle_gui.hpp"

namespace citywalk {
HOST_COMPONENT(SelfGuidedTourGui);

void SelfGuidedTourGui::Init() {
  BaseGui::Init();
  IsBase = true;
  OnClick("Back", {this, [this] { BackAction(); }});
  OnClick("SelectAreaBtn", [] { GuiManager::Instance->Open<ChangeCityGui>(); });
  OnClick("WeatherBtn", [] { GuiManager::Instance->Open<WeatherGui>(); });
  AddObserver(NotificationName::SelfGuidedTour_ChangeCity, {this, &SelfGuidedTourGui::ResetCityChoose});
  AddObserver(NotificationName::SelfGuidedTour_ChangeScenic, {this, &SelfGuidedTourGui::changeScenic});
}

Task<> SelfGuidedTourGui::OnInitDataStart(Scope& opening) {
  co_await load(opening);
  co_await BaseGui::OnInitDataStart(opening);
}

void SelfGuidedTourGui::ResetCityChoose() {
  loading_.End();
  load(loading_);
}

Task<SharedCity> SelfGuidedTourGui::currentCity() {
  auto& lbs = *LBSService::Instance;
  if (lbs.CurrCityCode()) co_return lbs.CurrCityCode();
  CityList cities = co_await lbs.GetCityList();
  if (cities && !cities->empty() && !lbs.CurrCityCode()) lbs.SetCurrCityCode(cities->front());
  co_return lbs.CurrCityCode();
}

Task<> SelfGuidedTourGui::load(Scope& loading) {
  SharedCity city = co_await currentCity();
  if (!city) co_return showScenics();
  auto& lbs = *LBSService::Instance;
  currentArea->SetText(fmt::format("当前城市：<color=#555555><size=36>{}</size></color>", lbs.CityName()));
  showWeather(loading, city->code);
  if (ScenicList list = co_await lbs.GetScenicsByCity(city->code)) lbs.ScenicsList = list;
  if (slidesOf_ != city->code) co_await loadSlides(loading, city->code);
  co_await lbs.SetDefaultCityScenic();
  showScenics();
  if (currentScenicArea_ != lbs.CurrCityScenic())
    SendCommand(CtrlName::CommonCtrl, CmdName::SelfGuidedTour_ChangeScenic, {lbs.CurrCityScenic()});
}

Task<> SelfGuidedTourGui::showWeather(Scope& loading, std::string city) {
  SharedWeather report = co_await WeatherService::Instance->GetWeather(city);
  bool known = report && !report->lives.empty();
  auto type = known ? WeatherService::GetWeatherType(report->lives.front().weather) : WeatherType::Unknown;
  weatherIcon->overridePicture = weatherIcons.at(static_cast<size_t>(type));
  temperature->SetText(known ? report->lives.front().temperature + "°C" : "天气");
}

// Banners

Task<> SelfGuidedTourGui::loadSlides(Scope& loading, std::string city) {
  auto list = co_await AskList<SlideShowDto>("/slide/banner", {.Parameters = {{"city", city}}});
  if (!list) co_return;
  auto& slides = *list;
  slidesOf_ = city;
  std::vector<std::string> images;
  for (auto& slide : slides) images.push_back(slide->image);
  slideShow->InitImage(images);
  slideShow->Init(static_cast<int>(images.size()));
  for (int i = 0; i < static_cast<int>(slides.size()); ++i)
    EventTriggerListener::Get((*slideShow->ContentItemlist)[i]).OnClickCallback = [slide = slides[i]](Node*) {
      if (slide->type == SlideJumpType::GuideIntro)
        GuiManager::Instance->Open<PuzzleGui>({slide->title, slide->intro_image, true});
    };
}

// Scenic areas

void SelfGuidedTourGui::showScenics() {
  auto& lbs = *LBSService::Instance;
  empty->SetActive(!lbs.ScenicsList || lbs.ScenicsList->empty());
  scenics->node().SetActive(!empty->ActiveSelf());
  if (!lbs.ScenicsList) return;
  Texture2DCacheTools::CleanTexture(CachedTextures);
  scenics->Fill(*lbs.ScenicsList, [this, &lbs](const SharedScenic& scenic, Node& row, Scope& filling) {
    Texture2DCacheTools::DrawImage(filling, fmt::format("scenic/{}.png", scenic->id),
                                   row.FindDeep("Picture")->Get<Image>(), CachedTextures, 686);
    row.FindDeep("Title")->Get<Label>()->SetText(scenic->name);
    row.FindDeep("Note")->Get<Label>()->SetText(scenic->map_status == 1 ? "室内 · 分楼层地图"
                                                                        : "户外 · 步行地图");
    row.FindDeep("Chosen")->SetActive(lbs.SelfCityScenic(scenic->id));
    EventTriggerListener::Get(row).OnClickCallback = {this, [this, scenic](Node*) { choose(scenic); }};
  });
}

void SelfGuidedTourGui::choose(const SharedScenic& scenic) {
  if (!LBSService::Instance->SelfCityScenic(scenic->id))
    SendCommand(CtrlName::CommonCtrl, CmdName::SelfGuidedTour_ChangeScenic, {scenic});
  BackAction();
}

void SelfGuidedTourGui::changeScenic(const Args& args) {
  currentScenicArea_ = args.Get<SharedScenic>(0);
  showScenics();
}

}  // namespace citywalk
