#pragma once
#include "framework/service_manager.hpp"

namespace citywalk {

// What a login gives.
struct LoginResultDto {
  std::string token_type;
  int expires_in = 0;  // seconds
  std::string access_token, mobile;
  int login_times = 0, role = 0, user_id = 0;
};
BOOST_DESCRIBE_STRUCT(LoginResultDto, (),
                      (token_type, expires_in, access_token, mobile, login_times, role, user_id))
using LoginResult = std::optional<LoginResultDto>;

// Who is logged in. A user has one token for each API; nobody without them.
class UserService : public ServiceBase {
 public:
  inline static Ref<UserService> Instance;
  static constexpr int UserType = 1;

  // Ask
  bool IsLogin() const { return !Token.empty(); }
  bool IsVisitor(bool isTip);  // with `isTip` a visitor is asked to log in
  bool TokenValid() const;
  bool FirstLogin() const { return LoginTimes == 1; }
  std::string GetMaskUsername() const;

  // Log in. None when it failed; the visitor has been told why.
  Task<LoginResult> LoginByCodeDevice(std::string username);
  Task<LoginResult> LoginByCode(std::string username, std::string code);

  // Leave
  Task<> Logout();
  Task<> DeleteAccount();
  void LogoutClearData();  // on this phone only, then the login screen comes back

  // Whether the server answers
  Task<bool> IsClient();

  std::string UserName, Token, NewToken;
  int LoginTimes = 0;
  bool LoginNow = false;

  void Setup() override;
  void Loaded() override;

 private:
  Task<LoginResult> ask(std::string path, std::string body, bool is_new);
  void SetLoginInfo(const LoginResultDto& login, const std::string& newToken);
  void ClearLoginInfo();
};

}  // namespace citywalk
