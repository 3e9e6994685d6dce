#pragma once
#include <map>

#include "framework/kernel/controller_base.hpp"
#include "records/goods.hpp"

namespace citywalk {

// Knows what is a favourite, as far as it was told.
class CollectionCtrl : public ControllerBase {
 public:
  // [GoodType, true, an id] or [GoodType, false, ids as texts]
  void RefreshCollectionStatus(const Args& args);
  bool GetCollectionById(GoodType type, int id) const;

  void OnCreate() override;

 private:
  std::map<GoodType, std::map<int, bool>> collectionStatusDic_;
};

}  // namespace citywalk
