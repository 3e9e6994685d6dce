#pragma once
#include "framework/kernel/account.hpp"
#include "framework/kernel/service_manager.hpp"
#include "records/awards.hpp"
#include "records/goods.hpp"
#include "records/levels.hpp"

namespace citywalk {

struct RestOptions;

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

enum class ThirdLoginType { WeChat, QQ, Apple };

// Who somebody is at a social app, and the token with which the server can ask there.
struct ThirdIdentity {
  ThirdLoginType Type = ThirdLoginType::WeChat;
  std::string OpenId, AccessToken;
};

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
  Task<LoginResult> LoginByThirdToken(ThirdIdentity identity);
  Task<LoginResult> LoginThirdBind(ThirdIdentity identity, std::string userName, std::string code);
  Task<std::optional<bool>> CheckThirdLogin(ThirdIdentity identity);  // whether it is bound to a phone
  Task<bool> RequestVerificationCode(std::string phoneNumber);

  // Leave
  Task<> Logout();
  Task<> DeleteAccount();
  // On this phone only, then the login screen comes back, and says why.
  void LogoutClearData(const std::string& why = "");

  // Ask the server
  Task<bool> IsClient() { return answers(true); }     // whether it answers
  Task<bool> IsReClient() { return answers(false); }  // the same, and says nothing
  Task<bool> IsVisit();                               // whether it lets visitors in

  // Records of the account. What can't be had is empty; the visitor has been told why.
  template <class T>
  using List = std::vector<T>;
  template <class T>
  using Page = std::optional<List<T>>;  // none when it couldn't be had, so that it isn't taken for empty
  Task<Page<PackageCommentDto>> GetPackageComments(std::string goodIds, int page, int nums);
  Task<std::optional<GiveTourDto>> GetGiveInfo(int id);
  Task<Page<GradeTaskDto>> GetGradeTask();
  Task<bool> GetGradeTaskAward(int gradeTaskId);
  Task<Page<LotteryRecordDto>> GetGradeRecordsHph();
  Task<int> SpendGoldFunction(int type);  // its price in coins; 0 when it costs nothing
  Task<List<LevelNameDto>> GetAllLevelNames();
  Task<Page<PlayLevelDto>> GetUserLevelDatas();

  std::string UserName, Token, NewToken;
  int LoginTimes = 0;
  bool LoginNow = false;

  void Setup() override;
  void Loaded() override;
  void OnDestroy() override { account() = {}; }  // nobody is logged in any more

 private:
  Task<bool> answers(bool message);
  Task<std::optional<bool>> leave(std::string path);
  static constexpr const char* kFailed = "异常错误，请退出重新登录！";
  Task<LoginResult> logIn(std::string path, std::string body, const char* failed = kFailed,
                          std::string newPath = "");
  Task<LoginResult> ask(std::string path, std::string body, bool is_new, RestOptions options);
  void SetLoginInfo(const LoginResultDto& login, const std::string& newToken);
  void ClearLoginInfo();
};

}  // namespace citywalk
