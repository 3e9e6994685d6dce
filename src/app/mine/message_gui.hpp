#pragma once
#include "app/common/book_protocal_gui.hpp"

namespace citywalk {

// The chat with customer service, opened with the address of its page or without any.
class MessageGui : public BookProtocalGui {
 public:
  void SetArgs() override;
  void OnDisappearStart() override;
};

}  // namespace citywalk
