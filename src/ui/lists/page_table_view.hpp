#pragma once
#include "ui/lists/load_more.hpp"
#include "ui/lists/waterfall_table_view.hpp"

namespace citywalk {

// A list that comes from the server page by page. The screen keeps the records.
//
//   pages->LoadData = {this, &CommentGui::NextPage};
//   pages->ResetData(true);                     // first page: fetch page CurPage of MaxLoadDataNum records,
//   pages->Load(comments.size(), true);         // then this
//   pages->ReLoad(comments.size());             // the answer to LoadData; or LoadFailed()
class PageTableView : public Component {
 public:
  void ResetData(bool resetWrap);
  void Load(int count, bool resetWrap);
  void ReLoad(int count);
  void LoadFailed();  // instead of either; the visitor may pull again
  void StopMovement();

  Callback<> LoadData;  // the visitor has pulled past the end
  Callback<glm::vec2> OnMyValueChanged;
  int CurPage = 0;  // the next one to fetch
  int MaxLoadDataNum = 10;
  bool IsLoading() const { return isLoading; }

  bool CanLoadMore() const { return canLoadMore; }
  void SetCanLoadMore(bool can);
  citywalk::Node* NullTipGo() const { return nullTipGo; }
  citywalk::Node* LoadMoreGo() const { return loadMoreGoParent; }

  Ref<citywalk::Node> nullTipGo;  // shown when there is nothing
  Ref<citywalk::WaterfallTableView> WaterfallTableView;
  float ThePosYWhereTriggerLoadData = 70;
  FIELDS(PageTableView, Component, nullTipGo, WaterfallTableView, MaxLoadDataNum, ThePosYWhereTriggerLoadData)

  void OnCreate() override { prepare(); }
  void OnUpdate() override;

 private:
  void prepare();
  static constexpr float LoadTime = 1.5f;  // from a page's arrival to its rows
  Task<> buildFooter();
  void reloadMore(bool shown);
  void onScroll(glm::vec2 position);
  float triggerPos() const;
  void refreshView(int count, bool reLoad, bool resetWrap);

  Ref<citywalk::Node> loadMoreGoParent;
  Ref<LoadMore> loadMore;
  bool canLoadMore = false, isLoading = false, wattingForLoadDataEnd = false;
  int curDataCount = 0;
  float waitSecond = 0;
};

}  // namespace citywalk
