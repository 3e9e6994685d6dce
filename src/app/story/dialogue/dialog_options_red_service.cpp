#include "app/story/dialogue/dialog_options_red_service.hpp"

#include "framework/settings/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(DialogOptionsRedService);

void DialogOptionsRedService::Setup() {
  store_ = Service<PersistenceService>();
  localOptionsData_ = store_->Load<LocalDialogOptionsData>();
  if (!localOptionsData_) localOptionsData_ = std::make_shared<LocalDialogOptionsData>();
}

// Of the visitor who is here now
std::map<int, std::vector<int>>& DialogOptionsRedService::tips() const {
  auto& [user, tips] = *localOptionsData_;
  auto& name = SettingService::Instance->UserName();
  if (std::exchange(user, name) != name) tips.clear();
  return tips;
}

const std::vector<int>& DialogOptionsRedService::GetTipExploreIds(int userLineId) const {
  return tips()[userLineId];
}

void DialogOptionsRedService::SetTip(int userLineId, int exploreId, bool tip) {
  auto& ids = tips()[userLineId];
  std::erase(ids, exploreId);
  if (tip) ids.push_back(exploreId);
  save();
}

void DialogOptionsRedService::ClearRedTips(int userLineId) {
  tips().erase(userLineId);
  save();
}

// At once: phones end apps without a farewell.
void DialogOptionsRedService::save() { store_->Save(localOptionsData_); }

}  // namespace citywalk
