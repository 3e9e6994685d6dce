#pragma once
#include <set>

#include "ui/lists/table_view.hpp"

namespace citywalk {

// A table whose cells open a strip below them when they are tapped.
class TableViewSection : public TableView {
 public:
  void ReLoad(int count, bool resetWrap, bool resetSelectIndex) override;  // all strips close
  void AddItem(int dataIndex) override;                                    // the others keep their strips
  void DelItem(int dataIndex) override;
  Callback<Node*, int, bool> SetSItemOnClickBack;  // the cell, its record, whether it is open now

  std::string sectionItem;  // the strip's name in each cell
  int sectionItemLength = 20;
  float sItemInteralLength = 0;  // before and behind an open strip
  bool SectionItemMuti = true;   // several may be open
  FIELDS(TableViewSection, TableView, sectionItem, sectionItemLength, sItemInteralLength, SectionItemMuti)

 protected:
  void SetUpdateContentSize(bool resetWrap) override;
  int GetCurScrollPerLineIndex() const override;
  glm::vec2 GetLocalPositionByIndex(int index) const override;
  void SetPostion(TableViewItem& item) override;
  void OnClickTableViewItem(Node* cell) override;

 private:
  float strip() const { return static_cast<float>(sectionItemLength) + 2 * sItemInteralLength; }
  std::set<int> open_;  // records, whether their cells are live or not
};

}  // namespace citywalk
