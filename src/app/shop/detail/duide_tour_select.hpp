#pragma once
#include "host/text/label.hpp"

namespace citywalk {

enum class TitleType { None = -1, Product, Line, Comment };
BOOST_DESCRIBE_ENUM(TitleType, None, Product, Line, Comment)

struct TitleItem {
  TitleType Type = TitleType::None;
  Ref<Label> text;
  TitleType NextType = TitleType::None;  // after this one has been read to its end
};
BOOST_DESCRIBE_STRUCT(TitleItem, (), (Type, text, NextType))

// The titles of a page's sections, with a mark under the chosen one.
class DuideTourSelect : public Component {
 public:
  void InitData();  // makes them answer taps
  void ChooseTitle(TitleType type);
  void SetDefaultTitle(TitleType type) { ChooseTitle(type); }
  void ChooseNextType();
  TitleType GetTitleType() const { return lastTitleType_; }
  void SetCommentNum(int sum);
  Callback<TitleType> ChooseChange;

 private:
  const TitleItem* item(TitleType type) const;

  Color GreenColor{105, 59, 12}, GrayColor{120, 120, 120};
  Ref<Node> Choose;  // the mark
  std::vector<TitleItem> Items;
  FIELDS(DuideTourSelect, Component, GreenColor, GrayColor, Choose, Items)
  TitleType lastTitleType_ = TitleType::None;
  bool wired_ = false;
};

}  // namespace citywalk
