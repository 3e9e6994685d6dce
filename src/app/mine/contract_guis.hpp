#pragma once
#include "app/common/book_protocal_gui.hpp"

namespace citywalk {

// The app's own documents, each with a screen of its name.
class LawGui : public BookProtocalGui {
 public:
  void SetArgs() override;
};
class PrivacyContractGui : public BookProtocalGui {
 public:
  void SetArgs() override;
};
class ServerContractGui : public BookProtocalGui {
 public:
  void SetArgs() override;
};

}  // namespace citywalk
