#pragma once
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "records/map_param.hpp"

namespace citywalk {

// The build settings: fixed at start, read all over the app. Tests change them and put them back.
struct CoreSettings {
  // Turns one of the switches below on or off, by its name; false when there is none of this name.
  static bool Set(std::string_view name, bool on);

  // Server access
  inline static int ReNetState = 0;  // 0 production, 1 and 2 development hosts
  // Area bundles from the pre-release server, no socket after login
  inline static bool RePreMasterServer = false;
  inline static int ReMapResource = 0;          // 1: area bundles from the pre-release server
  inline static bool ReProReleaseArea = false;  // release folder of the area bundles
  inline static bool ReUseOldApi = false;       // every request to the old API
  inline static int ReTryNetNum = 1'000'000;    // attempts of a request or download
  inline static bool ReNetTip = true;           // the network-error panel on every 50th failed attempt
  inline static bool ReDeSocket = true;         // connect the socket before the main screen opens
  inline static bool ReSocketConnect = true;    // rejoin the story room when the map starts
  inline static bool ReMult = true;             // multi-player features of the map
  inline static std::string ReMultUser;         // suffix of the user's settings folder
  inline static int ReDefaultCityIndex = 35;    // the default scenic area
  inline static bool ReMapSeparate = true;      // map bundles for each area and floor

  // A path fragment and whether requests with it go to the new API. The last match decides.
  inline static std::vector<std::pair<std::string, bool>> ReUseNewApiMap = {
      {"index/mac", false},
      {"check-connect", false},
      {"guided-tour/place-order", false},
      {"guided-tour/code-details", false},
      {"goods/demands-save", false},
      {"order/my-orders", false},
      {"audio/gps-audio", true},
      {"line/line-detail", true},
      {"line/mline-detail", true},
      {"line/site-detail", true},
      {"figure/get-figure-by-explore", true},
      {"figure/figure-package-info", true},
      {"place/get-place-list", true},
  };

  // Features, read by the screens and services that they belong to
  inline static bool ReNewApiPrepara = true, ReBackListen = true, ReFTipMap = true,
                     ReCheckGPSTipWindow = true, ReRotateLocation = true, ReMoniNoGps = true,
                     ReNewMapLine = true, ReCancelLine = true, ReBagDlgToMap = true, ReMapGray = true,
                     ReUseCamSelf = true, IsShowCdKey = true, HideMax = true;
  inline static bool ReShareUI = false, SwitchLottery = false, ReSendFriend = false, ReLoginWxOpen = false,
                     ReExperienceBtnState = false, ReNoviceGuideGui = false, ReUISmooth = false,
                     RePreGetLine = false, ReMapMultiLine = false, ReMapPtRot = false, RePointAll = false,
                     RePtArea = false, ReExpert = false, ReSite = false, ReExplore = false,
                     ReUseOldTexture = false;
  inline static int ReCamLocal = 0;  // update of the AR camera: 0 local, 1 world, 2 relative to the world
  inline static float UserBgScaleValueX = 0.25f, UserBgScaleValueY = 0.35f;

  // The map's rotation in hundredths of a degree
  inline static int _MoniAng = 19000;
  static float MoniAng() { return _MoniAng / 100.0f; }
  static bool IsTestMap() { return _MoniAng != 0; }

  // Developer's logging
  inline static bool DebugMsg = false, DebugUrl = true, DebugState = false, DebugActive = false,
                     DebugTexture = false, DebugFloor = false, DebugPublicPlace = false,
                     DebugMobileAudio = false, ReDebugCreate = false, ReDebugAreaAb = false;

  // Developer's simulation
  inline static bool ReMoniJudge = false, ReMoniLineData = false, ReSetLocByChat = false, Re100Scan = false,
                     ReMapUseTest = false;
  inline static int RePlayerNum = 0, ReRoleId = 0;
  inline static std::map<int, int> rMoniIds;  // user to role
  inline static std::string strMoniSocket, ReZiMu;
  inline static std::vector<int> ReGet;

  // Written while the app runs
  inline static bool ReInitModel = false;
  inline static float RemoveMemMapTime = 0;
  inline static std::shared_ptr<MapParam> ReMapParam;  // of the map level loaded last
};

}  // namespace citywalk
