#pragma once
#include "framework/kernel/service_manager.hpp"
#include "framework/settings/persistence_service.hpp"

namespace citywalk {

struct LocalDialogOptionsData {
  std::string user;
  std::map<int, std::vector<int>> tipExploreIdsDic;  // exploration points by the user's line
};
BOOST_DESCRIBE_STRUCT(LocalDialogOptionsData, (), (user, tipExploreIdsDic))

// Remembers at which points of a line there is something new to talk about.
class DialogOptionsRedService : public ServiceBase {
 public:
  inline static Ref<DialogOptionsRedService> Instance;

  const std::vector<int>& GetTipExploreIds(int userLineId) const;
  void SetTip(int userLineId, int exploreId, bool tip);
  void ClearRedTips(int userLineId);

  void Setup() override;

 private:
  std::map<int, std::vector<int>>& tips() const;
  void save();
  Ref<PersistenceService> store_;
  std::shared_ptr<LocalDialogOptionsData> localOptionsData_;
};

}  // namespace citywalk
