#include "app/lines/authoring/map_line_data_service.hpp"

#include "app/town/area/map_pos_service.hpp"
#include "host/base/files.hpp"
#include "host/base/log.hpp"
#include "host/device/device.hpp"
#include "host/host.hpp"

namespace citywalk {
namespace {

constexpr const char* kLines = "AllData";
constexpr const char* kChosenLines = "ScenicChooseLineIndex";
constexpr const char* kCity = "cityCode";
constexpr const char* kScenic = "scenicName";

std::shared_ptr<LineSite> NewSite(std::string gps, size_t number) {
  auto site = std::make_shared<LineSite>();
  site->order = site->tourism_site_id = static_cast<int>(number);
  site->pos_in_unity_map = std::move(gps);
  return site;
}

// Nothing and "null" are an empty record; false when the text is something else.
template <class T>
bool Read(const char* key, T& record) {
  std::string text = host().Preferences().Get(key);
  if (text.empty() || text == "null") return true;
  auto stored = FromJson<T>(text);
  if (stored) record = std::move(*stored);
  return stored.has_value();
}

}  // namespace

std::string PlaceAt(glm::vec2 pixel) {
  auto place = MapPosService::Instance().GetLatitudeAndLongitude(0, pixel);
  return fmt::format("{:.10f},{:.10f}", place.x, place.y);
}

// Where

Task<bool> MapLineDataService::LoadCityData() {
  LBSService& places = *LBSService::Instance;
  auto cities = co_await places.GetCityList();
  if (!cities) co_return false;
  Citys = *cities;
  for (auto& city : *cities) {
    if (cityScenicDic_.contains(city->code)) continue;
    if (auto scenics = co_await places.GetScenicsByCity(city->code)) cityScenicDic_[city->code] = *scenics;
  }
  auto scenics = GetScenics(LocalChooseCityCode());
  if (!places.CurrCityScenic() && !scenics.empty()) places.SetCurrCityScenic(scenics.front());
  read_ = readLines();
  co_return InitDataEnd();
}

// Lines that can't be read stay as they are: saving would put others in their place.
bool MapLineDataService::readLines() {
  if (!Read(kLines, scenicLineDic_) || !Read(kChosenLines, scenicChooseLineIndexDic_)) return false;
  for (auto& [code, scenics] : cityScenicDic_)
    for (auto& scenic : scenics) scenicLineDic_.try_emplace(scenic->name, 1);
  return true;
}

bool MapLineDataService::InitDataEnd() const {
  return read_ && LBSService::Instance->CurrCityCode() && LBSService::Instance->CurrCityScenic();
}

std::vector<SharedScenic> MapLineDataService::GetScenics(const std::string& cityCode) const {
  auto found = cityScenicDic_.find(cityCode);
  return found == cityScenicDic_.end() ? std::vector<SharedScenic>() : found->second;
}

std::string MapLineDataService::LocalChooseCityCode() {
  LBSService& places = *LBSService::Instance;
  if (places.CurrCityCode()) return places.CurrCityCode()->code;
  std::string code = host().Preferences().Get(kCity);
  if (code.empty()) code = places.CityCode();
  auto city = std::ranges::find(Citys, code, [](auto& each) { return each->code; });
  if (city != Citys.end()) ChangeCity(*city);
  return code;
}

std::string MapLineDataService::CurChooseSceincName() const {
  auto& scenic = LBSService::Instance->CurrCityScenic();
  return scenic ? scenic->name : "";
}

void MapLineDataService::ChangeCity(SharedCity city) {
  DeleteLineIndexsCache.clear();
  host().Preferences().Set(kCity, city->code);
  LBSService::Instance->SetCurrCityCode(std::move(city));
}

void MapLineDataService::ChooseScenic(SharedScenic scenic) {
  DeleteLineIndexsCache.clear();
  host().Preferences().Set(kScenic, scenic->name);
  scenicLineDic_.try_emplace(scenic->name, 1);
  LBSService::Instance->SetCurrCityScenic(std::move(scenic));
}

// Lines

std::vector<SiteList> MapLineDataService::CurScenicLines() const {
  auto lines = scenicLineDic_.find(CurChooseSceincName());
  return lines == scenicLineDic_.end() ? std::vector<SiteList>() : lines->second;
}

int MapLineDataService::CurChooseLineIndex() const {
  auto index = scenicChooseLineIndexDic_.find(CurChooseSceincName());
  return index == scenicChooseLineIndexDic_.end() ? 0 : index->second;
}

void MapLineDataService::ChooseLine(int lineId) { scenicChooseLineIndexDic_[CurChooseSceincName()] = lineId; }

int MapLineDataService::AddNewLine() {
  auto& lines = scenicLineDic_[CurChooseSceincName()];
  lines.emplace_back();
  ChooseLine(static_cast<int>(lines.size()) - 1);
  return CurChooseLineIndex();
}

void MapLineDataService::DeleteLine() {
  auto& lines = scenicLineDic_[CurChooseSceincName()];
  int kept = CurChooseLineIndex(), before = 0;
  for (int index : std::exchange(DeleteLineIndexsCache, {})) {
    if (index == kept || index >= std::ssize(lines) + before) continue;
    lines.erase(lines.begin() + index - before++);
    if (index < kept) ChooseLine(CurChooseLineIndex() - 1);
  }
}

bool MapLineDataService::CreateLineByGps(std::string_view gps) {
  SiteList line;
  while (!gps.empty()) {
    auto end = std::min(gps.find('|'), gps.size());
    auto pixel = TwoNumbers(gps.substr(0, end));
    if (!pixel) return false;
    line.push_back(NewSite(PlaceAt(*pixel), line.size()));
    gps.remove_prefix(std::min(end + 1, gps.size()));
  }
  if (line.empty()) return false;
  AddNewLine();
  *chosen() = std::move(line);
  return true;
}

std::string MapLineDataService::GetLineGps(int lineIndex) const {
  auto lines = CurScenicLines();
  std::string text;
  if (lineIndex < 0 || lineIndex >= std::ssize(lines)) return text;
  for (auto& site : lines[lineIndex]) text += (text.empty() ? "" : "|") + site->PosInMapUI();
  return text;
}

// Stations

// An area always has a line to draw.
SiteList* MapLineDataService::chosen() {
  auto& lines = scenicLineDic_[CurChooseSceincName()];
  if (lines.empty()) lines.emplace_back();
  if (CurChooseLineIndex() >= std::ssize(lines)) ChooseLine(0);
  return &lines[CurChooseLineIndex()];
}

SiteList MapLineDataService::CurLineSites() const {
  auto lines = CurScenicLines();
  return CurChooseLineIndex() < std::ssize(lines) ? lines[CurChooseLineIndex()] : SiteList();
}

void MapLineDataService::append(std::string gps) {
  SiteList& line = *chosen();
  line.push_back(NewSite(std::move(gps), line.size()));
}

void MapLineDataService::AddSiteData(glm::vec2 pixel) { append(PlaceAt(pixel)); }

void MapLineDataService::MoveSite(int siteId, glm::vec2 pixel) {
  for (auto& site : *chosen())
    if (site->tourism_site_id == siteId) site->pos_in_unity_map = PlaceAt(pixel);
}

void MapLineDataService::DeleteSiteData(int siteId) {
  SiteList& line = *chosen();
  std::erase_if(line, [&](auto& site) { return site->tourism_site_id == siteId; });
  for (int number = 0; auto& site : line) site->order = site->tourism_site_id = number++;
}

int MapLineDataService::AddSite(const std::string& gps) {
  for (auto& site : *chosen())
    if (site->pos_in_unity_map == gps) return site->tourism_site_id;
  append(gps);
  return -1;
}

// Saving

std::filesystem::path MapLineDataService::File() const {
  return PathInside(host().Device.Desktop(), fmt::format("{}景区路线配置.txt", CurChooseSceincName()));
}

bool MapLineDataService::SaveData() {
  Preferences& preferences = host().Preferences();
  preferences.Set(kLines, ToJson(scenicLineDic_));
  preferences.Set(kChosenLines, ToJson(scenicChooseLineIndexDic_));
  preferences.Set(kCity, LocalChooseCityCode());
  OrderedMap<std::string, std::string> lines;
  for (int i = 0; i < std::ssize(CurScenicLines()); ++i) lines[std::to_string(i)] = GetLineGps(i);
  bool written = false;
  Guard("the lines can't be written to the desktop", [&] {
    NewFile file(File());
    file.Write(ToJson(OrderedMap<std::string, decltype(lines)>{{CurChooseSceincName(), lines}}) + "\n");
    file.Finish();
    written = true;
  });
  return written;
}

}  // namespace citywalk
