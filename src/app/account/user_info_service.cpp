#include "app/account/user_info_service.hpp"

#include "app/town/lines/line_service.hpp"
#include "assets/asset_cache_service.hpp"
#include "framework/feedback/http_busyness.hpp"
#include "framework/utils/engine_utils.hpp"
#include "net/rest_service.hpp"

namespace citywalk {
HOST_COMPONENT(UserInfoService);

Task<SharedUser> UserInfoService::GetUserData() {
  auto user = co_await RestService::Instance->Value<SharedUser>("/user/info");
  if (user) {
    mUserInfo = user;
    mId = user->id;
  }
  co_return user;
}

Task<int> UserInfoService::GetUserId() {
  SharedUser user = mUserInfo ? mUserInfo : co_await GetUserData();
  co_return user ? user->id : 0;
}

Task<std::optional<UserIconListDto>> UserInfoService::GetUserIcons() {
  return RestService::Instance->Value<std::optional<UserIconListDto>>("/user/headimgs");
}

// Under way it can't be asked for again, since a second nickname costs coins.
Task<bool> UserInfoService::change(std::string what, std::string value) {
  BusyHold busy({0});
  co_return co_await RestService::Instance->Done("/user/set-" + what, {.Parameters = {{what, value}}});
}

Task<SharedPicture> UserInfoService::GetHeadImg(std::string headImgUrl, int width) {
  if (headImgUrl.empty() && HadHeadImg()) headImgUrl = mUserInfo->headimg;
  if (headImgUrl.empty()) co_return nullptr;
  SharedPicture picture = co_await AssetCacheService::Instance->LoadTexture2DFromServer1(headImgUrl, width);
  if (!picture) co_return nullptr;
  co_return EngineUtils::CutCircle(EngineUtils::TextureToTexture2D(*picture),
                                   headiconWidth * 0.5f);  // others show the same picture
}

Task<> UserInfoService::DrawHeadImg(Scope& showing, std::string headImgUrl, Ref<Image> image) {
  SharedPicture head = heads_[headImgUrl].lock();
  image->picture = head;
  if (head || headImgUrl.empty()) co_return;
  head = co_await GetHeadImg(headImgUrl, 0);
  heads_[headImgUrl] = head;
  image->picture = head;
}

void UserInfoService::Loaded() {
  if (LineService::Instance) LineService::Instance->UserId = [this] { return mId; };
}

void UserInfoService::Clear() {
  mUserInfo = nullptr;
  mId = 0;
}

}  // namespace citywalk
