#pragma once
#include <string>

namespace citywalk {

// As whom this phone logs in.
struct ILoginAccount {
  virtual ~ILoginAccount() = default;
  virtual std::string GetAccount() const = 0;
};

// A digest of the device's identity, which itself never leaves the phone.
struct LoginAccountForAndroid : ILoginAccount {
  std::string GetAccount() const override;
};

}  // namespace citywalk
