#include "ui/lists/page_table_view.hpp"

#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/screens/screen_manager.hpp"
#include "host/base/log.hpp"
#include "host/stage/part.hpp"

namespace citywalk {
HOST_COMPONENT(PageTableView);

namespace {
constexpr float kFooter = 100;
constexpr float kPatience = 0.6f;  // with an empty list, in seconds; then it says that it loads
}  // namespace

void PageTableView::prepare() {
  if (loadMoreGoParent_) return;
  if (!WaterfallTableView) WaterfallTableView = Get<citywalk::WaterfallTableView>();
  WaterfallTableView->OnScrollValueChanged = {this, &PageTableView::onScroll};
  if (failedTip) OnTap(*this, Part(*failedTip, "Retry"), {this, [this] { Retry(); }});
  buildFooter();
}

// It hangs just below the content.
Task<> PageTableView::buildFooter() {
  if (!WaterfallTableView->ScrollRect) WaterfallTableView->ScrollRect = WaterfallTableView->Get<ScrollArea>();
  Node& foot = WaterfallTableView->ScrollRect->content->Add("LoveMore");
  foot.SetSize({ScreenManager::MainCanvasSize.x, kFooter});
  foot.PinToEdge(Node::Edge::Bottom, 0, kFooter);
  foot.SetPivot({0.5f, 1});
  foot.SetAnchoredPosition({0, 0});
  loadMoreGoParent_ = foot;
  Ref<LoadMore> made = co_await GuiManager::Instance->CreateUINode<LoadMore>(loadMoreGoParent_, true);
  if (!made) co_return;
  loadMore_ = made;
  made->node().SetAnchoredPosition({0, WaterfallTableView->Bottom()});
  made->SetShow(false);
}

void PageTableView::reloadMore(bool shown) {
  if (loadMore_) loadMore_->SetShow(shown);
  loadMoreGoParent_->SetAnchoredPosition({0, shown ? kFooter : 0});
  WaterfallTableView->SetLoadMoreLength(shown ? kFooter : 0);
}

// Records kept here

void PageTableView::begin() {
  loading_.End();
  ResetData(true);
  StopMovement();
  chosen_.clear();
  LoadData = {this, [this] { load_(CurPage, CurPage); }};
}

void PageTableView::Refresh() {
  if (load_) load_(1, std::max(CurPage - 1, 1));
}

void PageTableView::arrived(int count, bool anew) {
  if (failedTip) failedTip->SetActive(false);
  if (!anew) return ReLoad(count);
  if (CurPage == 1) return Load(count, true);
  reloadMore(false);
  isLoading_ = wattingForLoadDataEnd_ = false;
  CurPage = std::max((count + MaxLoadDataNum - 1) / MaxLoadDataNum, 1) + 1;
  curDataCount_ = count;
  tellCount(count);
  WaterfallTableView->Refresh(count);
}

void PageTableView::Choose(const Node& row, bool chosen) {
  auto& cell = *row.GetInParents<IrregularTableViewCell>();
  int index = cell.Column + cell.DataIndex * WaterfallTableView->flowCount;
  std::erase(chosen_, index);
  if (chosen) chosen_.push_back(index);
}

void PageTableView::ChooseNone() {
  chosen_.clear();
  WaterfallTableView->Refresh(WaterfallTableView->DataCount);
}

// In steps

void PageTableView::ResetData(bool resetWrap) {
  prepare();
  for (auto& tip : {nullTipGo, failedTip})
    if (tip) tip->SetActive(false);
  failed_ = false;
  CurPage = 1;
  curDataCount_ = 0;
  OnCount(0);
  isLoading_ = wattingForLoadDataEnd_ = false;
  WaterfallTableView->Load(0, true, resetWrap);
}

void PageTableView::Load(int count, bool resetWrap) {
  prepare();
  if (WaterfallTableView->LoadMoreLength() > 0) reloadMore(false);
  curDataCount_ = count;
  isLoading_ = wattingForLoadDataEnd_ = false;
  ++CurPage;
  if (canLoadMore_) WaterfallTableView->ScrollRect->SetEnabled(count > 0);
  refreshView(count, true, resetWrap);
}

void PageTableView::ReLoad(int count) {
  wattingForLoadDataEnd_ = false;
  if (count > curDataCount_) ++CurPage;
  if (loadMore_) loadMore_->SetNullData(count == curDataCount_);
  curDataCount_ = count;
}

void PageTableView::LoadFailed() {
  LogWarning("{}: no page {}", node().Name(), CurPage);
  wattingForLoadDataEnd_ = false;
  failed_ = CurPage == 1;
  if (failed_) isLoading_ = false;
  if (failed_) reloadMore(false);
  if (failed_ && failedTip) return failedTip->SetActive(true);
  TipManager::Tell("没有加载出来，请稍后再试");
}

void PageTableView::ask() {
  if (failedTip) failedTip->SetActive(false);
  isLoading_ = wattingForLoadDataEnd_ = true;
  LoadData();
}

void PageTableView::StopMovement() {
  prepare();
  WaterfallTableView->ScrollRect->StopMovement();
}

void PageTableView::SetCanLoadMore(bool can) {
  canLoadMore_ = can;
  WaterfallTableView->ScrollRect->SetEnabled(can);
}

float PageTableView::triggerPos() const {
  float view = WaterfallTableView->ViewPortSize().y;
  float distance = ThePosYWhereTriggerLoadData * ScreenManager::MainCanvasSize.y / view;
  return distance + std::max(WaterfallTableView->ContentSize().y - view, 0.0f);
}

void PageTableView::onScroll(glm::vec2 position) {
  if (!loadMore_ || !LoadData || !Enabled()) {
    if (loadMore_) loadMore_->SetShow(false);
    return;
  }
  OnMyValueChanged(position);
  float at = WaterfallTableView->ScrollRect->content->AnchoredPosition().y;
  if (at <= triggerPos() || (WaterfallTableView->DataCount == 0 && !failed_) || isLoading_) return;
  loadMore_->SetNullData(false);
  if (WaterfallTableView->MoveDir() >= 0) reloadMore(true);
  ask();
}

void PageTableView::OnUpdate() {
  bool first_page = wattingForLoadDataEnd_ && curDataCount_ == 0;
  if (!isLoading_ || (wattingForLoadDataEnd_ && !first_page)) waitSecond_ = 0;
  if (!isLoading_) return;
  waitSecond_ += host().Clock.Step();
  if (first_page && waitSecond_ > kPatience && loadMore_ && WaterfallTableView->LoadMoreLength() == 0) {
    loadMore_->SetNullData(false);
    reloadMore(true);
  }
  if (wattingForLoadDataEnd_) return;
  if (waitSecond_ < LoadTime) return;
  reloadMore(false);
  refreshView(curDataCount_, false, false);
  isLoading_ = false;
  StopMovement();
}

void PageTableView::refreshView(int count, bool reLoad, bool resetWrap) {
  tellCount(count);
  WaterfallTableView->Load(count, reLoad, resetWrap);
}

void PageTableView::tellCount(int count) {
  if (nullTipGo) nullTipGo->SetActive(count == 0);
  OnCount(count);
}

}  // namespace citywalk
