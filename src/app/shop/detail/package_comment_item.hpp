#pragma once
#include "host/drawing/image.hpp"
#include "host/text/label.hpp"
#include "records/goods.hpp"
#include "ui/choices/comment_star.hpp"

namespace citywalk {

// What somebody wrote about a package or a voucher, with their rating.
class PackageCommentItem : public Component {
 public:
  void SetData(const PackageCommentDto& comment, Scope& filling);

 private:
  Ref<Label> userNameText, timeText, talkText;
  Ref<Image> userIcon;
  Ref<CommentStar> Star;
  FIELDS(PackageCommentItem, Component, userNameText, timeText, talkText, userIcon, Star)
};

}  // namespace citywalk
