#pragma once
#include "app/common/book_protocal_gui.hpp"

namespace citywalk {

// The chat with customer service. The address of its page may be given.
class MessageGui : public BookProtocalGui {
 public:
  void Init() override;
  void SetArgs() override;
  void OnDisappearStart() override;
};

}  // namespace citywalk
