#pragma once
#include "framework/screens/base_gui.hpp"
#include "host/controls/input_field.hpp"
#include "ui/choices/comment_star.hpp"

namespace citywalk {

// A review of something that was ordered: [the goods' id, the order's, the goods' name].
class AppraisalsGui : public BaseGui {
 public:
  void Init() override;
  void SetArgs() override;

 private:
  Task<> send(Scope& opening);
  Task<bool> save(std::string text);

  Ref<Label> goodsName;
  Ref<InputField> inputField;
  Ref<CommentStar> commentStar;
  FIELDS(AppraisalsGui, BaseGui, goodsName, inputField, commentStar)
  int goodId_ = 0, orderId_ = 0;
  bool sending_ = false;
};

}  // namespace citywalk
