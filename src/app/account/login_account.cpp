#include "app/account/login_account.hpp"

#include "framework/utils/utils.hpp"

namespace citywalk {

std::string LoginAccountForAndroid::GetAccount() const { return Utils::Encrypt(Utils::GetDeviceUid()); }

}  // namespace citywalk
