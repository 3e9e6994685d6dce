#pragma once
#include "framework/screens/base_component.hpp"

namespace citywalk {

// The privacy dialog before the first login. Who disagrees leaves the app.
class LoginPrvacyPolicyView : public BaseComponent {
 public:
  void Loaded() override;

 private:
  void agree();
};

}  // namespace citywalk
