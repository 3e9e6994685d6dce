#pragma once
#include "framework/settings/persistence_service.hpp"
#include "framework/settings/setting_data.hpp"
#include "host/base/clock.hpp"

namespace citywalk {

// The app's settings. A change is stored at once, the chosen line at the end of the frame.
class SettingService : public ServiceBase {
 public:
  inline static Ref<SettingService> Instance;

  // The visitor
  const std::string& UserName() const { return data_->UserName; }
  void SetUserName(std::string name);
  const std::string& Token() const { return data_->Token; }
  void SetToken(std::string token) { set(data_->Token, std::move(token)); }
  const std::string& NewToken() const { return data_->NewToken; }
  void SetNewToken(std::string token) { set(data_->NewToken, std::move(token)); }
  const std::string& TokenTimeValid() const { return data_->TokenTimeValid; }
  void SetTokenTimeValid(std::string seconds) { set(data_->TokenTimeValid, std::move(seconds)); }
  const std::string& LoginTime() const { return data_->LoginTime; }
  void SetLoginTime(std::string time) { set(data_->LoginTime, std::move(time)); }
  bool IsNotFirstEnter() const { return data_->IsNotFirstEnter; }
  void SetIsNotFirstEnter(bool entered) { set(data_->IsNotFirstEnter, entered); }
  void ForgetUser();  // whose account was deleted
  bool Remind();      // of arrivals; on for a new user, off without one
  void SetRemind(bool remind);

  // City and area; the records are shared with whoever set them
  const std::shared_ptr<CityCodeDto>& CityCode() const { return data_->CityCode; }
  void SetCityCode(std::shared_ptr<CityCodeDto> city) { set(data_->CityCode, std::move(city)); }
  const std::shared_ptr<CityScenicsDto>& CityScenicsCode() const { return data_->CityScenics; }
  void SetCityScenicsCode(std::shared_ptr<CityScenicsDto> area);

  // Sound and vibration
  float MusicVolume() const { return data_->MusicVolume; }
  void SetMusicVolume(float volume) { set(data_->MusicVolume, volume); }
  float AudioVolume() const { return data_->AudioVolume; }
  void SetAudioVolume(float volume) { set(data_->AudioVolume, volume); }
  float BackMusicVolume() const { return data_->BackMusicVolume; }
  void SetBackMusicVolume(float volume) { set(data_->BackMusicVolume, volume); }
  bool Shake() const { return data_->Shake; }
  void SetShake(bool shake) { set(data_->Shake, shake); }

  // Lines
  int MainRouteId() const { return data_->MainRouteId; }
  void SetMainRouteId(int route) { set(data_->MainRouteId, route); }
  int ChooseUserLineId() const;  // 0 while nobody is logged in
  void SetChooseUserLineId(int line);
  void ShowSampleLine(std::optional<int> line);  // in the place of the visitor's own, which stays stored
  bool IsCustomLine() const { return !sampleLine_ && data_->IsCustomLine; }
  void SetIsCustomLine(bool custom);
  // A line that the visitor has put together goes on like that until it is begun as a whole.
  bool IsOwnLine(int userLineId) const;
  void SetOwnLine(int userLineId, bool own);
  const std::string& RouteLine() const { return data_->RouteLine; }
  void SetRouteLine(std::string line) { set(data_->RouteLine, std::move(line)); }
  citywalk::InteractiveMode InteractiveMode();  // of the chosen line
  void SetInteractiveMode(citywalk::InteractiveMode mode);
  bool IsLineSilent() const;  // the visitor has switched off the sound of the chosen line
  void SetLineSilent(bool silent) { set(data_->SilentLine, silent ? ChooseUserLineId() : 0); }
  bool Speaks();  // the chosen line: neither its mode nor that switch is against it
  void InitInteractiveMode();
  void ClearInitInteractiveMode();

  // Newcomer guides
  bool IsGuideComplete(GuideType guideType) const;
  bool SetGuideComplete(GuideType guideType);  // false when it was already
  int NoviceShareTimes() const { return data_->NoviceShareTimes; }
  void SetNoviceShareTimes(int times) { set(data_->NoviceShareTimes, times); }
  bool IsGuideVedio() const { return data_->IsGuideVedio; }
  void SetIsGuideVedio(bool shown) { set(data_->IsGuideVedio, shown); }

  // Searches of the last day in the current area, oldest first; null when there never was one
  std::vector<SearchData>* GetSearchHistory();
  void CacheSearchHistory(SearchData data);
  void ClearSearchHistory();

  // Tour packages marked as shared
  void SetSelfGuideRecordShare(int pacakgeId);
  bool GetRecordBeShared(int packageRecordId) const;
  void CheckGuideRecordShare(const std::vector<int>& curPackageIds);  // keeps the marks of these only

  // Map
  int TipMapCount() const { return data_->TipMapCount; }
  void SetTipMapCount(int count) { set(data_->TipMapCount, count); }
  glm::vec3 ChatPos() const { return data_->ChatPos; }
  void SetChatPos(glm::vec3 position) { set(data_->ChatPos, position); }
  Date PoiVirtualArriveColdTime() const { return data_->PoiVirtualArriveColdTime; }
  void SetPoiVirtualArriveColdTime(Date end) { set(data_->PoiVirtualArriveColdTime, end); }
  bool IsAccessFineLocation() const { return data_->IsAccessFineLocation; }
  void SetIsAccessFineLocation(bool granted) { set(data_->IsAccessFineLocation, granted); }
  bool IsDenyLocation() const { return data_->ISDenyLocation; }
  void SetIsDenyLocation(bool denied) { set(data_->ISDenyLocation, denied); }

  // Patch of the built-in assets
  std::string Version() const;  // the app's own when there was none
  void SetVersion(std::string version);
  const std::string& PatchName() const { return patch_->PatchName; }
  void SetPatchName(std::string name);

  // Never stored
  int PlaceId = 0, ExpertID = 0;

  void Setup() override;
  void OnFrameEnd() override;

 private:
  template <class T>
  void set(T& setting, T value) {
    setting = std::move(value);
    save();
  }
  void save();

  Ref<PersistenceService> store_;
  std::shared_ptr<SettingData> data_ = std::make_shared<SettingData>();
  std::shared_ptr<PatchData> patch_ = std::make_shared<PatchData>();
  bool dirty_ = false;
  std::optional<int> sampleLine_;
};

}  // namespace citywalk
