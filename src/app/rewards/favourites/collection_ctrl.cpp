#include "app/rewards/favourites/collection_ctrl.hpp"

#include "framework/kernel/bus_names.hpp"

namespace citywalk {
HOST_COMPONENT(CollectionCtrl);

void CollectionCtrl::OnCreate() {
  AddObserver(NotificationName::Collection_RefreshList, {this, &CollectionCtrl::RefreshCollectionStatus});
}

void CollectionCtrl::RefreshCollectionStatus(const Args& args) {
  if (args.Count() < 3) return;
  auto kind = args.Get<GoodType>(0);
  if (args.Get<bool>(1)) {
    collectionStatusDic_[kind][args.Get<int>(2)] = true;
  } else if (auto known = collectionStatusDic_.find(kind); known != collectionStatusDic_.end()) {
    for (auto& id : args.Get<std::vector<std::string>>(2)) known->second[std::atoi(id.c_str())] = false;
  }
}

bool CollectionCtrl::GetCollectionById(GoodType type, int id) const {
  auto kind = collectionStatusDic_.find(type);
  return kind != collectionStatusDic_.end() && kind->second.contains(id) && kind->second.at(id);
}

}  // namespace citywalk
