#pragma once
#include "app/points/area/gps_fix.hpp"
#include "framework/kernel/service_manager.hpp"
#include "host/base/event.hpp"
#include "net/ask_list.hpp"
#include "records/scenics.hpp"

namespace citywalk {

using SharedCity = std::shared_ptr<CityCodeDto>;
using SharedScenic = std::shared_ptr<CityScenicsDto>;
using CityList = SharedList<CityCodeDto>;
using ScenicList = SharedList<CityScenicsDto>;

// The one city and scenic area that the whole app shows. Each change is stored at once; who changes them
// tells the others through "CommonCtrl".
class LBSService : public ServiceBase {
 public:
  inline static Ref<LBSService> Instance;

  // None until one is chosen
  const SharedScenic& CurrCityScenic() const { return scenic_; }
  void SetCurrCityScenic(SharedScenic scenic);
  const SharedCity& CurrCityCode() const { return city_; }
  void SetCurrCityCode(SharedCity city);
  std::string CityName() const;       // "枕溪" of "枕溪市"; empty without a city
  Task<std::string> UsualCityName();  // of the city whose areas are offered before one is chosen
  std::string CityCode() const;       // the default city's until one is chosen
  bool SelfCityScenic(int id) const { return scenic_ && scenic_->id == id; }

  // What can be chosen
  Task<CityList> GetCityList();
  Task<ScenicList> GetScenicsByCity(std::string cityCode);
  SharedScenic GetScenicsDtoByIdx(int id) const;  // among ScenicsList
  ScenicList ScenicsList;                         // that a city chooser fetched last

  Task<> SetDefaultCityScenic();  // when none is chosen
  // Makes both current and tells everybody. `refreshComplete` isn't called when the server gave no list.
  Task<> SetCityScenic(int cityCode, int scenicId, Callback<> refreshComplete = {});

  // The visitor's own, while a guide shows its sample area
  SharedCity SavedCityCode;
  SharedScenic SavedCityScenic;

  GpsFix gpsInfoBefore, gpsUpdateInfo;

  void Setup() override;
  void Loaded() override;
  void OnDestroy() override;

 private:
  SharedScenic scenic_;
  SharedCity city_;
};

}  // namespace citywalk
