#pragma once
#include "app/mine/slide_show_dto.hpp"
#include "app/points/area/lbs_service.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/text/label.hpp"
#include "ui/media/carousel.hpp"

namespace citywalk {

// The home page of tours: the current city with its banners and its scenic areas. What another page chooses
// is seen here at once.
class SelfGuidedTourGui : public BaseGui {
 public:
  inline static Ref<SelfGuidedTourGui> Instance;

  void ResetCityChoose();  // looks anew, as at every return to the page
  Callback<> BackAction;   // of the back button: to the map
  // Pictures that the page holds, and those of its banners
  Texture2DCacheTools::Names CachedTextures, CachedTexturesSlider;

  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnCreate() override { Instance = this; }

 private:
  Task<> load(Scope& loading);
  Task<SharedCity> currentCity();
  Task<> showWeather(Scope& loading, std::string city);
  Task<> loadSlides(Scope& loading, std::string city);
  void showScenics();
  void choose(const SharedScenic& scenic);
  void changeScenic(const Args& args);

  Ref<Label> currentArea, temperature;
  Ref<Image> weatherIcon;
  std::vector<SharedPicture> weatherIcons;  // in the order of WeatherType
  Ref<Carousel> slideShow;
  Ref<ItemList> scenics;
  Ref<Node> empty;
  FIELDS(SelfGuidedTourGui, BaseGui, currentArea, temperature, weatherIcon, weatherIcons, slideShow, scenics,
         empty)
  std::string slidesOf_;            // this city
  SharedScenic currentScenicArea_;  // that the page has told the others of
  Scope loading_{*this};            // of the latest city
};

}  // namespace citywalk
