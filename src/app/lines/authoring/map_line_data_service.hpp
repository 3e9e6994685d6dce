#pragma once
#include "app/town/area/lbs_service.hpp"
#include "app/town/lines/line_info.hpp"
#include "host/base/ordered_map.hpp"

namespace citywalk {

// The lines that the content team draws, by the name of their area. They are kept in the device's
// preferences; for the server's data they go to a text file on the desktop. A station's place among its line
// is its number.
class MapLineDataService {
 public:
  inline static std::unique_ptr<MapLineDataService> Inst;

  enum ModeType { Normal, DrawLine };
  ModeType CurModeType = Normal;

  // Where
  Task<bool> LoadCityData();  // false: nothing can be drawn
  bool InitDataEnd() const;
  std::vector<SharedCity> Citys;
  std::vector<SharedScenic> GetScenics(const std::string& cityCode) const;
  std::string LocalChooseCityCode();
  std::string CurChooseSceincName() const;
  void ChangeCity(SharedCity city);
  void ChooseScenic(SharedScenic scenic);

  // The lines of the current area
  std::vector<SiteList> CurScenicLines() const;
  int CurChooseLineIndex() const;
  void ChooseLine(int lineId);
  int AddNewLine();                             // its index
  void DeleteLine();                            // those that are ticked, but never the chosen one
  bool CreateLineByGps(std::string_view gps);   // "x,y|x,y" in pixels of the map's first level
  std::string GetLineGps(int lineIndex) const;  // the same form
  std::string Map_gps() const { return GetLineGps(CurChooseLineIndex()); }
  std::set<int> DeleteLineIndexsCache;

  // The stations of the chosen line
  SiteList CurLineSites() const;
  void AddSiteData(glm::vec2 pixel);
  void MoveSite(int siteId, glm::vec2 pixel);
  void DeleteSiteData(int siteId);
  // At "longitude,latitude": the station that stands there already, or -1 for a new one.
  int AddSite(const std::string& gps);

  bool SaveData();  // false: the file could not be written
  std::filesystem::path File() const;

 private:
  using Lines = OrderedMap<std::string, std::vector<SiteList>>;
  bool readLines();
  SiteList* chosen();
  void append(std::string gps);

  std::map<std::string, std::vector<SharedScenic>> cityScenicDic_;
  Lines scenicLineDic_;
  std::map<std::string, int> scenicChooseLineIndexDic_;
  bool read_ = false;
};

// "longitude,latitude" of a pixel of the map's first level.
std::string PlaceAt(glm::vec2 pixel);

inline MapLineDataService& MapLineData() { return *MapLineDataService::Inst; }

}  // namespace citywalk
