#include "app/places/comments/comments_gui.hpp"

#include "app/places/comments/public_comment_item.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"

namespace citywalk {
HOST_COMPONENT(CommentsGui);

void CommentsGui::Init() {
  BaseGui::Init();
  AddObserver(NotificationName::Comment_RefreshPlaceNum, {this, [this](const Args&) {
                                                            if (IsOpened) show();
                                                          }});
}

Task<> CommentsGui::OnInitDataStart(Scope& opening) {
  CoreMgr()
      .GetController<CommentCtrl>(CtrlName::CommentCtrl)
      ->SetTarget(args.Need<CommentType>(0), args.Need<LoveType>(1), args.Need<int>(2));
  bar->Refresh(opening);
  co_await show();
  co_await BaseGui::OnInitDataStart(opening);
}

Task<> CommentsGui::show() {
  Ref ctrl = CoreMgr().GetController<CommentCtrl>(CtrlName::CommentCtrl);
  return table->Show([ctrl](int page, int limit) { return ctrl->RefreshComment(page, limit); },
                     &PublicCommentItem::Show);
}

}  // namespace citywalk
