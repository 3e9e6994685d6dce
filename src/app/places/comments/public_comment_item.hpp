#pragma once
#include "app/places/comments/comment_dto.hpp"
#include "host/controls/toggle.hpp"
#include "host/data/fields.hpp"
#include "host/drawing/image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// A comment, with its own likes.
class PublicCommentItem : public Component {
 public:
  void Show(const SharedComment& comment, Scope& filling);

  void OnCreate() override;

 private:
  Task<> like();
  void showLikes();

  Ref<Label> userNameText, timeText, talkText, likeNumText;
  Ref<Image> userIcon;
  Ref<Node> loveOnClickGo, isLikeToggle;  // the second is seen while the visitor likes it
  FIELDS(PublicCommentItem, Component, userNameText, timeText, talkText, likeNumText, userIcon, loveOnClickGo,
         isLikeToggle)
  SharedComment data_;
};

}  // namespace citywalk
