#pragma once
#include <memory>

#include "framework/kernel/service_manager.hpp"
#include "host/base/ordered_map.hpp"
#include "host/drawing/image.hpp"

namespace citywalk {

struct UserLevel {
  int level_id = 0;
  std::string level_name, level_icon, mine_level_icon;
  bool result = false;
};
BOOST_DESCRIBE_STRUCT(UserLevel, (), (level_id, level_name, level_icon, mine_level_icon, result))

struct UserGold {
  int gold_id = 0, amount = 0;
  std::string name, image;
};
BOOST_DESCRIBE_STRUCT(UserGold, (), (gold_id, amount, name, image))

struct UserDataDto {
  int id = 0;
  std::string headimg;
  int person_id = 0;
  std::string nickname;
  int sex = 0;
  std::string birthday, signature;
  int is_change_nickname = 0, role = 0;
  UserLevel play_level;
  std::vector<UserGold> golds;
};
BOOST_DESCRIBE_STRUCT(UserDataDto, (),
                      (id, headimg, person_id, nickname, sex, birthday, signature, is_change_nickname, role,
                       play_level, golds))
using SharedUser = std::shared_ptr<UserDataDto>;

struct UserIconListDto {
  OrderedMap<std::string, std::string> result;
};
BOOST_DESCRIBE_STRUCT(UserIconListDto, (), (result))

struct StringObject {
  std::string str;
};
BOOST_DESCRIBE_STRUCT(StringObject, (), (str))

// The logged-in user's profile.
class UserInfoService : public ServiceBase {
 public:
  inline static Ref<UserInfoService> Instance;
  SharedUser mUserInfo;  // the last one fetched
  int mId = 0;

  Task<SharedUser> GetUserData();
  Task<int> GetUserId();  // 0 when the profile can't be had
  Task<std::optional<UserIconListDto>> GetUserIcons();
  Task<bool> SetUserInfoNickname(std::string nickName) { return change("nickname", std::move(nickName)); }
  Task<bool> SetUserInfoSignature(std::string signature) { return change("signature", std::move(signature)); }
  Task<bool> SetUserInfoHeadImg(std::string headimg) { return change("headimg", std::move(headimg)); }
  bool GetIsChangedNickname() const { return mUserInfo && mUserInfo->is_change_nickname > 0; }
  bool HadHeadImg() const { return mUserInfo && !mUserInfo->headimg.empty(); }
  static constexpr int headiconWidth = 163;
  Task<SharedPicture> GetHeadImg(std::string headImgUrl, int width);  // cut to a circle; "": the user's own
  // Anybody's. Without an address, and until it has come, the image shows none: a plain head lies below it.
  Task<> DrawHeadImg(Scope& showing, std::string headImgUrl, Ref<Image> image);

  void Clear();  // at logout
  void Loaded() override;

 private:
  Task<bool> change(std::string what, std::string value);
  std::map<std::string, std::weak_ptr<Picture>> heads_;  // those on the screen
};

}  // namespace citywalk
