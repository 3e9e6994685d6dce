#pragma once
#include "framework/screens/base_gui.hpp"
#include "host/controls/input_field.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// The visitor's profile: picture, nickname and signature can be changed.
class SetUserInfoGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void refreshUserInfo(const Args& args);
  Task<> showPrice();

  // Nickname
  void edit(bool editing);
  void checkLength(const std::string& name);
  Task<> setNickname();

  Task<> save();

  Ref<Node> frame, nicknameFrame;
  Ref<InputField> nicknameInputField, signature;
  Ref<Label> nickname, grade;
  Ref<RawImage> userIcon;
  FIELDS(SetUserInfoGui, BaseGui, frame, nicknameFrame, nicknameInputField, signature, nickname, grade,
         userIcon)
  int spendGrade_ = 0;     // what a new nickname costs, once known
  std::string signature_;  // that the server has
  Scope head_{*this};      // of the latest profile
};

}  // namespace citywalk
