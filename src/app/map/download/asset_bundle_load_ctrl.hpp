#pragma once
#include <optional>

#include "assets/download_asset_bundle.hpp"
#include "framework/kernel/controller_base.hpp"
#include "records/scenics.hpp"

namespace citywalk {

// The latest area whose map could be opened, on its floor. Another one that is chosen is final when its map
// is there; until then the visitor can go back to this one and the line that they were on, after a restart
// too.
struct EnteredArea {
  std::shared_ptr<CityCodeDto> city;
  std::shared_ptr<CityScenicsDto> area;
  std::optional<int> left_line;  // 0 without a line, none while the visitor is there
  bool closes_line = false;      // as soon as the other map is there
};
BOOST_DESCRIBE_STRUCT(EnteredArea, (), (city, area, left_line, closes_line))

// "AssetDownLoadCtrl": opens the built-in bundles at the start, and brings the current area's map to the
// phone before the map screen is told to show it.
class AssetBundleLoadCtrl : public ControllerBase {
 public:
  AnyValue ExecuteCommand(const std::string& command, const Args& args) override;
  // The patches that the server offers, one on top of the other. No command begins it yet.
  Task<> LoadPatchInfos();

  void OnCreate() override;

 private:
  void initAssetBundle();
  void downloadScene();
  void downloadArea();
  void aim(CityScenicsDto& wanted);
  void startDownload();
  void updateDownload();
  void completeDownload();
  void keepWayBack();
  void enterArea();
  void goBack();
  void onPatched(const std::string& patchName);
  void stop();
  Task<> initMap();
  DownloadAssetBundle& downloader();

  // The area and floor whose bundles are open, the latest that was entered; none while one is on its way.
  std::pair<int, int> complete_{};
  Task<> map_;
};

// Who goes to another area leaves their line once its map is there, and hears how to take it up again.
void LeaveLine();
void ForgetLeftLine();  // whoever closes it meanwhile doesn't find it again

// Ends BusyType::Map, as a map is there or can't be had; not while the next one is being fetched.
void EndMapBusy();

}  // namespace citywalk
