#pragma once
#include <boost/describe.hpp>
#include <chrono>
#include <cstdint>
#include <glm/glm.hpp>
#include <map>
#include <memory>

#include "records/guide_type.hpp"
#include "records/places.hpp"
#include "records/scenics.hpp"

namespace citywalk {

// How a route line is told.
enum class InteractiveMode { ListenAndWatch, OnlyListen, OnlyWatch };

// A line that a visitor has put together
struct OwnLine {
  std::string UserName;
  int UserLineId = 0;
  bool operator==(const OwnLine&) const = default;
};
BOOST_DESCRIBE_STRUCT(OwnLine, (), (UserName, UserLineId))

// What belongs to whoever uses the phone: the next visitor begins with none of it.
struct VisitorSettings {
  int ChooseUserLineId = 0;
  bool IsCustomLine = false;
  std::map<int, citywalk::InteractiveMode> InteractiveMode;  // by line
  int SilentLine = 0;                                        // told without a sound
  std::map<int, std::vector<SearchData>> SearchHistory;      // by area, oldest first
  std::map<int, bool> UserPackageShareRecord;
  int NoviceShareTimes = 0;
  std::chrono::system_clock::time_point PoiVirtualArriveColdTime;
  bool ISDenyLocation = false;  // has answered the question about it

  // What was explained
  std::vector<GuideType> IsArsGuideComplete;
  int TipMapCount = 0;
  bool IsGuideVedio = false;
};
BOOST_DESCRIBE_STRUCT(VisitorSettings, (),
                      (ChooseUserLineId, IsCustomLine, InteractiveMode, SilentLine, SearchHistory,
                       UserPackageShareRecord, NoviceShareTimes, PoiVirtualArriveColdTime, ISDenyLocation,
                       IsArsGuideComplete, TipMapCount, IsGuideVedio))

// Everything that the settings keep, under the names in which it is stored.
struct SettingData : VisitorSettings {
  // The visitor
  std::string UserName, Token, NewToken, LoginTime, TokenTimeValid;
  std::map<std::string, bool> UserRemindDic;  // whether to remind a user of arrivals
  bool IsNotFirstEnter = false;

  // City and area
  std::shared_ptr<CityCodeDto> CityCode;
  std::shared_ptr<CityScenicsDto> CityScenics;

  // Sound and vibration
  float MusicVolume = 0.5f, AudioVolume = 0.5f, BackMusicVolume = 0.5f;
  bool Shake = true;

  // Lines
  int MainRouteId = 1;
  std::string RouteLine;
  std::vector<OwnLine> OwnLines;  // of everybody who uses this phone

  // Map
  glm::vec3 ChatPos{0};
  bool IsAccessFineLocation = false;

  // Kept for other versions of the app, not used
  std::string PatchName;
  std::int64_t UserId = 0, LastUserId = 0;
  int MainAreaId = 1, RecommendPath = 0, RecommendPlace = 0, LastRecommendPlace = 0;
  bool IsPathComplete = false, IsFirstInArPhoto = false, IsNotFirstScan = false, IsNotFirstClickARPoi = false;
  std::vector<bool> AutoVoiceStatus;
};
BOOST_DESCRIBE_STRUCT(SettingData, (VisitorSettings),
                      (UserName, Token, NewToken, LoginTime, TokenTimeValid, UserRemindDic, IsNotFirstEnter,
                       CityCode, CityScenics, MusicVolume, AudioVolume, BackMusicVolume, Shake, MainRouteId,
                       RouteLine, OwnLines, ChatPos, IsAccessFineLocation, PatchName, UserId, LastUserId,
                       MainAreaId, RecommendPath, RecommendPlace, LastRecommendPlace, IsPathComplete,
                       IsFirstInArPhoto, IsNotFirstScan, IsNotFirstClickARPoi, AutoVoiceStatus))

// The last patch of the built-in assets.
struct PatchData {
  std::string PatchName, Version;
};
BOOST_DESCRIBE_STRUCT(PatchData, (), (PatchName, Version))

}  // namespace citywalk
