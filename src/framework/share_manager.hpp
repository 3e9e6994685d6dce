#pragma once
#include "framework/base_manager.hpp"
#include "host/device.hpp"

namespace citywalk {

// Shares through social apps and lets users log in with them. Screens subscribe to the outcomes.
class ShareManager : public BaseManager<ShareManager> {
 public:
  using App = SocialApps::App;

  Event<> ShareSuccess, ShareFail, ShareCancel;
  void SetShare(App type, const std::string& content) { share(type, content); }

  // The user's id at the social app, and the token that proves it
  Callback<const std::string&, const std::string&> LoginSuccess;
  Callback<const std::string&> LoginFail, LoginCancel;  // what the app told
  void SetAuthorize(App platformType) { authorize(platformType); }
  int platformType() const { return platformType_; }  // of the last login that succeeded

  void OnCreate() override;

 private:
  Task<> share(App type, std::string content);
  Task<> authorize(App platformType);

  int platformType_ = 0;
};

}  // namespace citywalk
