#pragma once
#include "framework/kernel/base_manager.hpp"
#include "host/data/json.hpp"
#include "host/device/device.hpp"

namespace citywalk {

// What is shared, with the one field of its kind that is set.
struct ShareContent {
  enum class Kind { Text = 1, Image = 2, WebPage = 4 };
  Kind kind = Kind::Text;
  std::string text, title, titleUrl, imageUrl, imagePath, url;
};
BOOST_DESCRIBE_STRUCT(ShareContent, (), (kind, text, title, titleUrl, imageUrl, imagePath, url))

// Shares through social apps and lets users log in with them. Screens subscribe to the outcomes.
class ShareManager : public BaseManager<ShareManager> {
 public:
  using App = SocialApps::App;

  // ShareManager::Instance().SetShare(ShareManager::App::WeChat, ShareManager::SetImagePath(path));
  Event<> ShareSuccess, ShareFail, ShareCancel;
  void SetShare(App type, const ShareContent& content) { share(type, ToJson(content)); }
  Task<Outcome> Share(App type, std::string content);  // tells only its caller how it ended
  static ShareContent SetText(std::string text) { return {.text = std::move(text)}; }
  static ShareContent SetTitle(std::string text) { return {.title = std::move(text)}; }
  static ShareContent SetTitleurl(std::string text) { return {.titleUrl = std::move(text)}; }
  static ShareContent SetImageUrl(std::string text) {
    return {.kind = ShareContent::Kind::Image, .imageUrl = std::move(text)};
  }
  static ShareContent SetImagePath(std::string text) {
    return {.kind = ShareContent::Kind::Image, .imagePath = std::move(text)};
  }
  static ShareContent SetUrl(std::string text) {
    return {.kind = ShareContent::Kind::WebPage, .url = std::move(text)};
  }

  // The user's id at the social app, and the token that proves it
  Callback<const std::string&, const std::string&> LoginSuccess;
  Callback<const std::string&> LoginFail, LoginCancel;  // what the app told
  void SetAuthorize(App platformType) { authorize(platformType); }
  int platformType() const { return platformType_; }  // of the last login that succeeded

  // Who the user is at the social app, as JSON
  Callback<const std::string&> InfoSuccess, InfoFail, InfoCancel;
  void SetGetUserInfo(App platformType) { tellUser(platformType); }

  using HashTable = std::map<std::string, std::string>;
  static std::string GetHashValue(const HashTable& ht, const std::string& htKey);  // or nothing

  void OnCreate() override;

 private:
  Task<> share(App type, std::string content);
  Task<> authorize(App platformType);
  Task<> tellUser(App platformType);

  int platformType_ = 0;
};

}  // namespace citywalk
