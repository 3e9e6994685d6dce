#pragma once
#include "framework/screens/base_gui.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// The account's name, and its deletion after two questions.
class AccountGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

  static std::string Masked(const std::string& name);  // without its 4th to 7th character

 private:
  void deleteMe();
  void openDocument(const std::string& link);
  void confirm();

  Ref<Label> account;
  FIELDS(AccountGui, BaseGui, account)
};

}  // namespace citywalk
