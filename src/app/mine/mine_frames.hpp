#pragma once
#include "app/shop/records/order_dto.hpp"
#include "framework/screens/base_component.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// On the visitor's own page: how many orders wait for what, and the ways to them.
class MineOrderFrame : public BaseComponent {
 public:
  void OnCreate() override;

 private:
  void show(const Args& args);

  Ref<Node> nonPayMent, paid, nonRate, all, order;
  FIELDS(MineOrderFrame, BaseComponent, nonPayMent, paid, nonRate, all, order)
};

// The row of tools below it.
class MineToolFrame : public BaseComponent {
 public:
  void OnCreate() override;

 private:
  Ref<Node> tourUse, customer, report, lottery;
  FIELDS(MineToolFrame, BaseComponent, tourUse, customer, report, lottery)
};

}  // namespace citywalk
