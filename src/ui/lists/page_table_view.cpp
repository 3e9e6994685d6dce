#include "ui/lists/page_table_view.hpp"

#include "framework/screens/gui_manager.hpp"
#include "framework/screens/screen_manager.hpp"

namespace citywalk {
HOST_COMPONENT(PageTableView);

namespace {
constexpr float kFooter = 100;
}

void PageTableView::prepare() {
  if (loadMoreGoParent) return;
  if (!WaterfallTableView) WaterfallTableView = Get<citywalk::WaterfallTableView>();
  WaterfallTableView->OnScrollValueChanged = {this, &PageTableView::onScroll};
  buildFooter();
}

// It hangs just below the content.
Task<> PageTableView::buildFooter() {
  if (!WaterfallTableView->ScrollRect) WaterfallTableView->ScrollRect = WaterfallTableView->Get<ScrollArea>();
  citywalk::Node& foot = WaterfallTableView->ScrollRect->content->Add("LoveMore");
  foot.SetSize({ScreenManager::MainCanvasSize.x, kFooter});
  foot.PinToEdge(citywalk::Node::Edge::Bottom, 0, kFooter);
  foot.SetPivot({0.5f, 1});
  foot.SetAnchoredPosition({0, 0});
  loadMoreGoParent = foot;
  Ref<LoadMore> made = co_await GuiManager::Instance->CreateUINode<LoadMore>(loadMoreGoParent, true);
  if (!made) co_return;
  loadMore = made;
  made->node().SetAnchoredPosition({0, WaterfallTableView->Bottom()});
  made->SetShow(false);
}

void PageTableView::reloadMore(bool shown) {
  if (loadMore) loadMore->SetShow(shown);
  loadMoreGoParent->SetAnchoredPosition({0, shown ? kFooter : 0});
  WaterfallTableView->SetLoadMoreLength(shown ? kFooter : 0);
}

void PageTableView::ResetData(bool resetWrap) {
  prepare();
  CurPage = 1;
  curDataCount = 0;
  isLoading = wattingForLoadDataEnd = false;
  WaterfallTableView->Load(0, true, resetWrap);
}

void PageTableView::Load(int count, bool resetWrap) {
  prepare();
  if (WaterfallTableView->LoadMoreLength() > 0) reloadMore(false);
  curDataCount = count;
  isLoading = wattingForLoadDataEnd = false;
  ++CurPage;
  if (canLoadMore) WaterfallTableView->ScrollRect->SetEnabled(count > 0);
  refreshView(count, true, resetWrap);
}

void PageTableView::ReLoad(int count) {
  wattingForLoadDataEnd = false;
  if (count > curDataCount) ++CurPage;
  if (loadMore) loadMore->SetNullData(count == curDataCount);
  curDataCount = count;
}

void PageTableView::LoadFailed() { wattingForLoadDataEnd = false; }

void PageTableView::StopMovement() {
  prepare();
  WaterfallTableView->ScrollRect->StopMovement();
}

void PageTableView::SetCanLoadMore(bool can) {
  canLoadMore = can;
  WaterfallTableView->ScrollRect->SetEnabled(can);
}

float PageTableView::triggerPos() const {
  float view = WaterfallTableView->ViewPortSize().y;
  float distance = ThePosYWhereTriggerLoadData * ScreenManager::MainCanvasSize.y / view;
  return distance + std::max(WaterfallTableView->ContentSize().y - view, 0.0f);
}

void PageTableView::onScroll(glm::vec2 position) {
  if (!loadMore || !LoadData || !Enabled()) {
    if (loadMore) loadMore->SetShow(false);
    return;
  }
  OnMyValueChanged(position);
  float at = WaterfallTableView->ScrollRect->content->AnchoredPosition().y;
  if (at <= triggerPos() || WaterfallTableView->DataCount == 0 || isLoading) return;
  loadMore->SetNullData(false);
  if (WaterfallTableView->MoveDir() >= 0) reloadMore(true);
  isLoading = wattingForLoadDataEnd = true;
  LoadData();
}

void PageTableView::OnUpdate() {
  if (!isLoading) waitSecond = 0;
  if (!isLoading || wattingForLoadDataEnd) return;
  waitSecond += host().Clock.Step();
  if (waitSecond < LoadTime) return;
  reloadMore(false);
  refreshView(curDataCount, false, false);
  isLoading = false;
  StopMovement();
}

void PageTableView::refreshView(int count, bool reLoad, bool resetWrap) {
  if (nullTipGo) nullTipGo->SetActive(count == 0);
  WaterfallTableView->Load(count, reLoad, resetWrap);
}

}  // namespace citywalk
