#pragma once
#include "app/shop/records/order_dto.hpp"
#include "framework/screens/base_component.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// How many of a kind wait for the visitor; nothing while it's none.
class CountBadge : public Component {
 public:
  void Show(int count);

 private:
  Ref<Label> number;
  FIELDS(CountBadge, Component, number)
};

// The visitor's orders by what they wait for, and the way to each kind.
class MineOrderFrame : public BaseComponent {
 public:
  void OnCreate() override;

 private:
  void updateOrderSum(const Args& args);

  Ref<citywalk::Node> order, all, nonPayMent, paid, nonRate;
  FIELDS(MineOrderFrame, BaseComponent, order, all, nonPayMent, paid, nonRate)
};

// What else there is on the visitor's own page.
class MineToolFrame : public BaseComponent {
 public:
  void OnCreate() override;

 private:
  Ref<citywalk::Node> tourUse, customer, report, lottery;
  Ref<CountBadge> useRedPoint;  // bought and not used yet
  FIELDS(MineToolFrame, BaseComponent, tourUse, customer, report, lottery, useRedPoint)
};

}  // namespace citywalk
