#include "app/mine/check_box.hpp"

#include "app/account/user_info_service.hpp"
#include "assets/asset_cache_service.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/utils/engine_utils.hpp"

namespace citywalk {
HOST_COMPONENT(CheckBox);

void CheckBox::OnStart() {
  for (auto& option : objs) EventTriggerListener::Get(*option).OnClick.Add(this, &CheckBox::tapped);
  ChooseOwn();
}

void CheckBox::ChooseOwn() {
  auto* users = UserInfoService::Instance.Get();
  defaultIndex_ = users && users->mUserInfo ? users->mUserInfo->person_id - 1 : -1;
  SetIndex(defaultIndex_);
}

void CheckBox::SetSelect(int index) {
  for (auto& item : selects)
    for (int i = 0; i < static_cast<int>(item.trans.size()); ++i)
      if (item.trans[i]) item.trans[i]->SetScale(i == index ? 1 : 0);
}

void CheckBox::SetIndex(int index) {
  SetSelect(index);
  OnSelectIndex(index);
}

void CheckBox::tapped(Node* option) {
  auto found = std::ranges::find(objs, option, [](auto& each) { return each.Get(); });
  if (found != objs.end()) SetIndex(static_cast<int>(found - objs.begin()));
}

Task<> CheckBox::SetIcons(std::map<std::string, std::string> icons) {
  for (std::size_t i = 0; i < Icons.size(); ++i) {
    auto icon = icons.find(std::to_string(i + 1));
    if (icon == icons.end()) continue;
    SharedPicture picture = co_await AssetCacheService::Instance->LoadTexture2DFromServer(icon->second, -1);
    EngineUtils::ChangeImageSprite(Icons[i], picture);
  }
}

}  // namespace citywalk
