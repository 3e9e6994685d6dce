#include "app/places/comments/comments_gui.hpp"

#include "app/places/comments/public_comment_item.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"

namespace citywalk {
HOST_COMPONENT(CommentsGui);

void CommentsGui::Init() {
  BaseGui::Init();
  AddObserver(NotificationName::Comment_RefreshPlaceNum, {this, [this](const Args&) {
                                                            if (IsOpened) showNewest();
                                                          }});
}

Task<> CommentsGui::OnInitDataStart(Scope& opening) {
  Ref ctrl = CoreMgr().GetController<CommentCtrl>(CtrlName::CommentCtrl);
  ctrl->SetTarget(args.Need<CommentType>(0), args.Need<LoveType>(1), args.Need<int>(2));
  bar->Refresh(opening);
  co_await table->Show([ctrl](int page, int limit) { return ctrl->RefreshComment(page, limit); },
                       &PublicCommentItem::Show);
  co_await BaseGui::OnInitDataStart(opening);
}

void CommentsGui::showNewest() {
  table->StopMovement();
  table->WaterfallTableView->ScrollRect->SetVerticalNormalizedPosition(1);
  table->Refresh();
}

}  // namespace citywalk
