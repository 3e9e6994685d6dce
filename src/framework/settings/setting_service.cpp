/*
 * Holds the settings in one SettingData and the asset patch in a separate PatchData, both read
 * from the persistence service in Setup. Setters of stored values write the whole record back at
 * once, except those of the chosen line and its custom flag, which only mark it dirty for
 * OnFrameEnd. The interactive mode and the silent line go by ChooseUserLineId, so a sample line or
 * a missing login redirects them too.
 */
#include "framework/settings/setting_service.hpp"

#include "framework/kernel/account.hpp"
#include "framework/kernel/area.hpp"
#include "framework/settings/app_config.hpp"
#include "framework/utils/utils.hpp"
#include "host/host.hpp"

namespace citywalk {

HOST_COMPONENT(SettingService);

void SettingService::Setup() {
  store_ = Service<PersistenceService>();
  // A record that can't be read loads as null; the default one made with the member then stays, so
  // data_ is never null.
  if (auto stored = store_->Load<SettingData>()) data_ = std::move(stored);
  if (auto stored = store_->Load<PatchData>()) patch_ = std::move(stored);
}

void SettingService::OnFrameEnd() {
  // The flag is cleared as it is read, so several changes within a frame cost one write.
  if (std::exchange(dirty_, false)) save();
}

void SettingService::save() { store_->Save(data_); }

// What is asked before the login is the phone's.
void SettingService::SetUserName(std::string name) {
  if (name != UserName()) {
    bool agreed = IsGuideComplete(GuideType::PrvacyPermit);
    // The cast limits the reset to the visitor's part; volumes, reminders and own lines stay. The
    // consent is read before this and set again after it, because the list that holds it is
    // emptied here.
    static_cast<VisitorSettings&>(*data_) = {};
    if (agreed) SetGuideComplete(GuideType::PrvacyPermit);
  }
  set(data_->UserName, std::move(name));
}

void SettingService::ForgetUser() {
  // Both removals look for the current name, so it may be cleared only after them. SetUserName
  // also does the saving.
  data_->UserRemindDic.erase(UserName());
  std::erase_if(data_->OwnLines, [this](auto& line) { return line.UserName == UserName(); });
  SetUserName("");
}

bool SettingService::Remind() {
  if (UserName().empty()) return false;
  // The first question for a user stores the default of true; later ones find the entry and write
  // nothing.
  auto [entry, added] = data_->UserRemindDic.try_emplace(UserName(), true);
  if (added) save();
  return entry->second;
}

void SettingService::SetRemind(bool remind) {
  if (!UserName().empty()) set(data_->UserRemindDic[UserName()], remind);
}

bool SettingService::IsOwnLine(int userLineId) const {
  return std::ranges::count(data_->OwnLines, OwnLine{UserName(), userLineId}) > 0;
}

void SettingService::SetOwnLine(int userLineId, bool own) {
  OwnLine line{UserName(), userLineId};
  // Removing the pair first keeps it in the list at most once, however often it is set. Other
  // users' entries for the same line differ in the name and stay.
  std::erase(data_->OwnLines, line);
  if (own) data_->OwnLines.push_back(line);
  save();
}

void SettingService::SetCityScenicsCode(std::shared_ptr<CityScenicsDto> area) {
  // An order that is already set is kept. The new one is written into the caller's own object; a
  // null area skips this and is stored as null.
  if (area && area->map_status == 1 && area->floor_order == 0)
    area->floor_order = Utils::GetFloorOrderByFloorId(*area, area->default_floor_id);
  set(data_->CityScenics, std::move(area));
}

int SettingService::ChooseUserLineId() const {
  // This comes before the login check, so a sample line counts without a login too.
  if (sampleLine_) return *sampleLine_;
  return account().IsLogin() ? data_->ChooseUserLineId : 0;
}

void SettingService::ShowSampleLine(std::optional<int> line) { sampleLine_ = line; }

void SettingService::SetChooseUserLineId(int line) {
  if (sampleLine_) {
    // The new choice replaces the sample in memory only, so nothing becomes dirty.
    sampleLine_ = line;
    return;
  }
  data_->ChooseUserLineId = line;
  dirty_ = true;
}

void SettingService::SetIsCustomLine(bool custom) {
  if (sampleLine_) return;
  data_->IsCustomLine = custom;
  dirty_ = true;
}

InteractiveMode SettingService::InteractiveMode() {
  InitInteractiveMode();
  return data_->InteractiveMode[ChooseUserLineId()];
}

void SettingService::SetInteractiveMode(citywalk::InteractiveMode mode) {
  set(data_->InteractiveMode[ChooseUserLineId()], mode);
}

bool SettingService::IsLineSilent() const {
  return data_->SilentLine != 0 && data_->SilentLine == ChooseUserLineId();
}

bool SettingService::Speaks() {
  return InteractiveMode() != citywalk::InteractiveMode::OnlyWatch && !IsLineSilent();
}

void SettingService::InitInteractiveMode() {
  // A mode chosen earlier is left alone. A new entry isn't saved here; it is stored with the next
  // save.
  data_->InteractiveMode.try_emplace(ChooseUserLineId(), citywalk::InteractiveMode::ListenAndWatch);
}

void SettingService::ClearInitInteractiveMode() {
  if (!data_->InteractiveMode.empty()) set(data_->InteractiveMode, {});
}

bool SettingService::IsGuideComplete(GuideType guideType) const {
  auto& done = data_->IsArsGuideComplete;
  return std::find(done.begin(), done.end(), guideType) != done.end();
}

bool SettingService::SetGuideComplete(GuideType guideType) {
  if (IsGuideComplete(guideType)) return false;
  data_->IsArsGuideComplete.push_back(guideType);
  save();
  return true;
}

std::vector<SearchData>* SettingService::GetSearchHistory() {
  auto current = area().Current();
  auto history = current ? data_->SearchHistory.find(current->id) : data_->SearchHistory.end();
  if (history == data_->SearchHistory.end()) return nullptr;
  auto now = host().Clock.Today();
  auto outdated = [&](auto& search) {
    // The sign is ignored, so entries dated a day or more ahead, as after the clock was set back,
    // go too.
    return std::chrono::abs(now - search.CacheTime) >= std::chrono::days(1);
  };
  if (std::erase_if(history->second, outdated)) save();
  // The pointer leads into the settings themselves, and the list may be empty after the removal.
  return &history->second;
}

void SettingService::CacheSearchHistory(SearchData data) {
  auto current = area().Current();
  if (!current) return;
  auto& searches = data_->SearchHistory[current->id];
  // A repeated search replaces its earlier entry and moves to the end, so the front is the oldest
  // and is dropped when an eleventh comes in.
  std::erase_if(searches, [&](auto& search) { return search.PlaceId == data.PlaceId; });
  data.CacheTime = host().Clock.Today();
  searches.push_back(std::move(data));
  if (searches.size() > 10) searches.erase(searches.begin());
  save();
}

void SettingService::ClearSearchHistory() {
  auto current = area().Current();
  // The area keeps an empty list, so GetSearchHistory then returns that rather than null.
  if (current && !data_->SearchHistory.empty()) set(data_->SearchHistory[current->id], {});
}

void SettingService::SetSelfGuideRecordShare(int pacakgeId) {
  set(data_->UserPackageShareRecord[pacakgeId], true);
}

bool SettingService::GetRecordBeShared(int packageRecordId) const {
  auto mark = data_->UserPackageShareRecord.find(packageRecordId);
  return mark != data_->UserPackageShareRecord.end() && mark->second;
}

void SettingService::CheckGuideRecordShare(const std::vector<int>& curPackageIds) {
  // An empty list of ids removes every mark.
  std::erase_if(data_->UserPackageShareRecord, [&](auto& mark) {
    return std::find(curPackageIds.begin(), curPackageIds.end(), mark.first) == curPackageIds.end();
  });
  save();
}

std::string SettingService::Version() const {
  return patch_->Version.empty() ? Utils::GetApplicationVersion() : patch_->Version;
}

void SettingService::SetVersion(std::string version) {
  patch_->Version = std::move(version);
  store_->Save(patch_);
}

void SettingService::SetPatchName(std::string name) {
  patch_->PatchName = std::move(name);
  store_->Save(patch_);
}

}  // namespace citywalk
