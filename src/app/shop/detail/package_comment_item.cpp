#include "app/shop/detail/package_comment_item.hpp"

#include "app/account/user_info_service.hpp"
#include "framework/text/comment_text.hpp"

namespace citywalk {
HOST_COMPONENT(PackageCommentItem);

void PackageCommentItem::SetData(const PackageCommentDto& comment, Scope& filling) {
  userNameText->SetText(comment.user_name);
  timeText->SetText(comment.created_at);
  talkText->SetText(CommentText(comment.content));
  Star->SetStar(comment.star);
  UserInfoService::Instance->DrawHeadImg(filling, comment.icon_name, userIcon);
}

}  // namespace citywalk
