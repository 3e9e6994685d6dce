#pragma once
#include <any>

#include "ui/lists/load_more.hpp"
#include "ui/lists/row_filling.hpp"
#include "ui/lists/waterfall_table_view.hpp"

namespace citywalk {

namespace page_detail {
template <class T>
std::vector<T>* ListIn(std::vector<T>& answer) {
  return &answer;
}
template <class T>
std::vector<T>* ListIn(std::optional<std::vector<T>>& answer) {
  return answer ? &*answer : nullptr;
}
template <class Fetch>
using Answer = std::remove_cvref_t<decltype(std::declval<std::invoke_result_t<Fetch&, int, int>>().Value())>;
template <class Fetch>
using Record = typename std::remove_pointer_t<decltype(ListIn(std::declval<Answer<Fetch>&>()))>::value_type;

// The same record after a refresh.
template <class T>
bool Same(const T& a, const T& b) {
  if constexpr (requires { a->id == b->id; })
    return a->id == b->id;
  else if constexpr (requires { a.id == b.id; })
    return a.id == b.id;
  else if constexpr (std::equality_comparable<T>)
    return a == b;
  else
    return false;
}
}  // namespace page_detail

// A list that comes from the server page by page.
//
//   awards->Show([](int page, int limit) { return CommonService::Instance->GetUserAwards(page, limit); },
//                &AwardRow::Show);
//
// That is all: it keeps the records, asks for the next page when the visitor pulls past the end, and drops an
// answer that comes after the next Show. A `fetch` that ends with no list at all has failed.
class PageTableView : public Component {
 public:
  // From the first page on. `draw` as DrawRow takes it; after the record it may take whether that is chosen.
  // Whoever awaits it goes on when the first page is there.
  template <class Fetch, class Draw>
  Task<> Show(Fetch fetch, Draw draw);
  // The same records anew, after something has changed them: the visitor's place and choice stay.
  void Refresh();

  // Rows that the visitor has ticked
  void Choose(const Node& row, bool chosen);
  void ChooseNone();
  template <class Record>
  std::vector<Record> Chosen() const;

  // For a screen that keeps the records itself, in steps: empty the list and fetch page CurPage of
  // MaxLoadDataNum records; show so many rows; answer to LoadData, or say that it failed.
  void ResetData(bool resetWrap);
  void Load(int count, bool resetWrap);
  void ReLoad(int count);
  void LoadFailed();
  Callback<> LoadData;  // the visitor has pulled past the end
  int CurPage = 0;      // the next one to fetch
  int MaxLoadDataNum = 10;

  Callback<int> OnCount;  // so many records are there now: buttons that act on them can go with the last

  void StopMovement();
  Callback<glm::vec2> OnMyValueChanged;
  bool IsLoading() const { return isLoading_; }
  bool CanLoadMore() const { return canLoadMore_; }
  void SetCanLoadMore(bool can);
  Node* NullTipGo() const { return nullTipGo; }
  Node* LoadMoreGo() const { return loadMoreGoParent_; }

  // Shown when there is nothing, and when the first page can't be had: its button Retry asks again.
  Ref<Node> nullTipGo, failedTip;
  Callback<> Retry = {this, &PageTableView::ask};
  Ref<citywalk::WaterfallTableView> WaterfallTableView;
  float ThePosYWhereTriggerLoadData = 70;
  FIELDS(PageTableView, Component, nullTipGo, failedTip, WaterfallTableView, MaxLoadDataNum,
         ThePosYWhereTriggerLoadData)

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
  void tellCount(int count);

  template <class Record, class Fetch>
  Task<> load(Scope& loading, std::shared_ptr<std::vector<Record>> records, Fetch fetch, int first, int last);
  void begin();
  void ask();
  void arrived(int count, bool anew);

  Ref<Node> loadMoreGoParent_;
  Ref<LoadMore> loadMore_;
  bool canLoadMore_ = false, isLoading_ = false, wattingForLoadDataEnd_ = false;
  int curDataCount_ = 0;
  float waitSecond_ = 0;

  std::any records_;                                 // of Show: a shared list
  std::function<Task<>(int first, int last)> load_;  // these pages
  std::vector<int> chosen_;                          // in the visitor's order
  bool failed_ = false;                              // the first page: the visitor may pull for it
  Scope loading_{*this};
};

template <class Fetch, class Draw>
Task<> PageTableView::Show(Fetch fetch, Draw draw) {
  using Record = page_detail::Record<Fetch>;
  auto records = std::make_shared<std::vector<Record>>();
  begin();
  WaterfallTableView->SetCellCallback = [this, records, draw](IrregularTableViewCell* cell, int index) {
    [[maybe_unused]] bool chosen = std::ranges::count(chosen_, index) > 0;
    if constexpr (DrawsRow<Draw, Record, bool>)
      DrawRow(cell->node(), draw, records->at(index), chosen);
    else
      DrawRow(cell->node(), draw, records->at(index));
  };
  records_ = records;
  load_ = [this, records, fetch](int first, int last) {
    loading_.End();
    return load(loading_, records, fetch, first, last);
  };
  return load_(1, 1);
}

template <class Record, class Fetch>
Task<> PageTableView::load(Scope& loading, std::shared_ptr<std::vector<Record>> records, Fetch fetch,
                           int first, int last) {
  isLoading_ = wattingForLoadDataEnd_ = true;
  std::vector<Record> come;
  for (int page = first; page <= last; ++page) {
    page_detail::Answer<Fetch> answer;
    try {
      answer = co_await fetch(page, MaxLoadDataNum);
    } catch (...) {  // also when whoever should answer has gone
      co_return LoadFailed();
    }
    std::vector<Record>* list = page_detail::ListIn(answer);
    if (!list) co_return LoadFailed();
    if (list->empty()) break;
    std::ranges::move(*list, std::back_inserter(come));
  }
  if (first > 1) {
    std::ranges::move(come, std::back_inserter(*records));
    co_return arrived(static_cast<int>(records->size()), false);
  }
  std::vector<int> chosen;
  for (int index : chosen_) {
    auto same = std::ranges::find_if(
        come, [&](auto& record) { return page_detail::Same(record, records->at(index)); });
    if (same != come.end()) chosen.push_back(static_cast<int>(same - come.begin()));
  }
  chosen_ = std::move(chosen);
  *records = std::move(come);
  arrived(static_cast<int>(records->size()), true);
}

template <class Record>
std::vector<Record> PageTableView::Chosen() const {
  auto& records = *std::any_cast<const std::shared_ptr<std::vector<Record>>&>(records_);
  std::vector<Record> chosen;
  for (int index : chosen_) chosen.push_back(records.at(index));
  return chosen;
}

}  // namespace citywalk
