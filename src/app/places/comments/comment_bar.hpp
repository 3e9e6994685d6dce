#pragma once
#include "app/places/comments/comment_ctrl.hpp"
#include "framework/screens/base_component.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// Along the bottom of a page: what the visitor has to say about it, how many like it and how many have
// written. Pages that lie over each other show the same.
class CommentBar : public BaseComponent {
 public:
  Task<> Refresh(Scope& showing);  // anew for the target of CommentCtrl
  void Empty();                    // of what couldn't be said about another place

  Callback<> OnComments;  // a tap on their number

  void OnCreate() override;

 private:
  void showLike(const Args& args);
  Task<> showCommentNum();
  Task<> like();
  Task<> send();

  Ref<InputField> commentInput;
  Ref<Node> likeBtn, likeToggle, commentBtn;
  Ref<Label> likeNum, commentNum;
  FIELDS(CommentBar, BaseComponent, commentInput, likeBtn, likeToggle, commentBtn, likeNum, commentNum)
  Ref<CommentCtrl> ctrl_;
};

}  // namespace citywalk
