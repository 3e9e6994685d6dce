#pragma once
#include <map>

#include "framework/kernel/controller_base.hpp"
#include "records/goods.hpp"

namespace citywalk {

// Knows what is a favourite, as far as it was told, and tells the pages that the favourites have changed.
class CollectionCtrl : public ControllerBase {
 public:
  // [GoodType, true, an id] or [GoodType, false, ids as texts]
  void RefreshCollectionStatus(const Args& args);
  bool GetCollectionById(GoodType type, int id) const;

  AnyValue ExecuteCommand(const std::string& command, const Args& args) override;

 private:
  std::map<GoodType, std::map<int, bool>> collectionStatusDic_;
};

}  // namespace citywalk
