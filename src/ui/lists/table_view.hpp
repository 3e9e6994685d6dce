#pragma once
#include <deque>

#include "host/controls/scroll_area.hpp"
#include "ui/lists/row_filling.hpp"

namespace citywalk {

class ScrollRectDragBreak;

enum class Arrangement { Horizontal = 0, Vertical = 1 };
BOOST_DESCRIBE_ENUM(Arrangement, Horizontal, Vertical)
enum class SelectionMode { Disable = 0, Single = 1, Multi = 2 };
BOOST_DESCRIBE_ENUM(SelectionMode, Disable, Single, Multi)

// On each cell of a table: which record it shows; -1 while it is spare.
class TableViewItem : public Component {
 public:
  int index = -1;
  bool isOpen = false;
};

// A list or grid of any length made of the few cells that can be seen. All have the template's size.
//
//   table->Fill(mails, &MailRow::Show);  // `draw` as DrawRow takes it
//
// or, where the screen keeps the records to itself,
//
//   table->SetItemCallBack = {this, &MailGui::ShowMail};  // (Node* cell, int index)
//   table->InitList(mails.size());                        // and again whenever the data change
//
// What fills a cell later runs in RowFilling::Of(*cell).
class TableView : public Component {
 public:
  // Data
  template <class T, class Draw>
  void Fill(std::vector<T> records, Draw draw) {
    int count = static_cast<int>(records.size());
    SetItemCallBack = [records = std::move(records), draw](Node* cell, int index) {
      DrawRow(*cell, draw, records.at(index));
    };
    ReLoad(count, true, true);
  }
  // Unless the layout has set them
  void InitTableView(ScrollArea& area, Node& cells, Node& original);
  virtual void InitList(int dataCount);
  virtual void ReLoad(int dataCount, bool resetWrap, bool resetSelectIndex);
  virtual void AddItem(int dataIndex);  // one record more or less
  virtual void DelItem(int dataIndex);
  int dataCount = 0;

  // Cells
  virtual Node* GetItem(int dataIndex) const;  // null while it isn't shown
  virtual TableViewItem* FindItem(int dataIndex) const;
  virtual std::vector<Node*> GetAllItem() const;
  virtual int IndexOf(const Node* cell) const;

  int cellCount() const { return viewCount - 1; }  // lines that can be seen

  // Selection
  virtual void SelectAll();
  virtual void SelectNone();
  virtual void SelectIndex(int dataIndex);
  virtual void ResetSel();
  int SelectedIndex() const { return selectedIndex_; }
  std::vector<int>& SelectedIndexs() { return selectedIndexs_; }

  // Movement
  virtual void MoveContentByIndex(int index, bool iselastic, bool tween, float moveTime);
  void SetOnDragBreakBound(Callback<bool> listener, float breakBoundSpace);

  // What the screen does with it
  Callback<Node*, int> SetItemCallBack;              // fill this cell
  Callback<Node*, int, bool> SetItemSelectCallBack;  // show whether it is selected
  Callback<Node*, int> SetOnClickBack;
  Callback<int> OnSingleSelectChange;  // -1: none
  Callback<const std::vector<int>&> OnMultiSelectChange;
  Callback<> InitFinish;                // after each change of the content
  Callback<float, float> ScorllMove;    // the normalised position
  Callback<bool, bool> onBeyondChange;  // pulled past the start, past the end

  // By the layout
  Ref<ScrollArea> scrollRect;
  Ref<Node> content, itemTemplate;
  std::string itemClickFullName;  // paths in a cell, separated by ";", that take its clicks
  citywalk::Arrangement arrangement = Arrangement::Vertical;
  int maxPerLine = 1;
  float cellWidthSpace = 0, cellHeightSpace = 0, StartWidthSpace = 0, StartHeightSpace = 0;
  bool CancleDragIfFits = true;
  citywalk::SelectionMode selectionMode = SelectionMode::Disable;
  int selectionMultiMax = -1;  // -1: no limit
  bool selectionInvertEnable = true;
  FIELDS(TableView, Component, scrollRect, content, itemTemplate, itemClickFullName, arrangement, maxPerLine,
         cellWidthSpace, cellHeightSpace, StartWidthSpace, StartHeightSpace, CancleDragIfFits, selectionMode,
         selectionMultiMax, selectionInvertEnable)

  void OnStart() override { UpdateBeyondBoundaryValue(); }

 protected:
  // Measures
  virtual bool CheckArgeIsNull();
  virtual void GetAutoViewCount();
  virtual void SetUpdateContentSize(bool resetWrap);
  virtual int GetCurScrollPerLineIndex() const;
  virtual glm::vec2 GetLocalPositionByIndex(int index) const;
  virtual void OnDragIfFits();
  virtual void UpdateBeyondBoundaryValue();
  virtual void UpdateBeyond();
  bool vertical() const { return arrangement == Arrangement::Vertical; }
  int axis() const { return vertical() ? 1 : 0; }
  float step() const {
    return std::max(vertical() ? cellHeight + cellHeightSpace : cellWidth + cellWidthSpace, 1.0f);
  }
  float viewLength() const;
  void updateContent(bool resetWrap);

  // Cells
  virtual void SetDataCount(int count);
  virtual void OnValueChanged(glm::vec2 position);
  virtual void SetUpdateRectItem(int line);
  virtual void CreateItem(int dataIndex);
  virtual void SetPostion(TableViewItem& item);
  void RerflashItem(TableViewItem& item);
  virtual void OnClickTableViewItem(Node* cell);
  virtual void OnClickBack(Node* cell, int index);

  std::vector<Ref<TableViewItem>> listItem;
  std::deque<Ref<TableViewItem>> unUseItem;
  float cellWidth = 200, cellHeight = 200, offx = 0, offy = 0;
  int viewCount = 4, curScrollPerLineIndex = -1;

 private:
  Node& addCell();
  void putAside(int place);
  void place(TableViewItem& item);
  bool isSelected(int index) const;
  bool toggleMulti(int index);
  bool toggleSingle(int index);
  void tellSelected(int index, bool selected);
  void forgetSelection(int count, bool all);

  MovementType scrollRectInitMovementType_ = MovementType::Elastic;
  std::vector<int> selectedIndexs_;
  int selectedIndex_ = -1;
  bool initListed_ = false;
  float beyondTopValue_ = 0, beyondBottomValue_ = 0;
  bool beyondTop_ = true, beyondBottom_ = true;
};

}  // namespace citywalk
