#include "app/story/dialogue/dialog_options_red_service.hpp"

namespace citywalk {
HOST_COMPONENT(DialogOptionsRedService);

void DialogOptionsRedService::Setup() {
  store_ = Service<PersistenceService>();
  localOptionsData_ = store_->Load<LocalDialogOptionsData>();
  if (!localOptionsData_) localOptionsData_ = std::make_shared<LocalDialogOptionsData>();
}

const std::vector<int>& DialogOptionsRedService::GetTipExploreIds(int userLineId) const {
  return localOptionsData_->tipExploreIdsDic[userLineId];
}

void DialogOptionsRedService::SetTip(int userLineId, int exploreId, bool tip) {
  auto& ids = localOptionsData_->tipExploreIdsDic[userLineId];
  std::erase(ids, exploreId);
  if (tip) ids.push_back(exploreId);
  save();
}

void DialogOptionsRedService::ClearRedTips(int userLineId) {
  localOptionsData_->tipExploreIdsDic.erase(userLineId);
  save();
}

// At once: phones end apps without a farewell.
void DialogOptionsRedService::save() { store_->Save(localOptionsData_); }

}  // namespace citywalk
