#pragma once
#include "app/shop/orders/order_item.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/controls/toggle.hpp"
#include "ui/lists/list_note.hpp"

namespace citywalk {

// Goods that can be given back; a tap chooses them.
class RefundGoodItem : public Component {
 public:
  void SetData(const std::shared_ptr<ApplyRefundDto>& goods, Scope& filling);
  bool IsChoose() const { return Get<Toggle>()->IsOn(); }
  void SetIsChoose(bool on) { Get<Toggle>()->SetIsOnSilently(on); }
  Callback<> ChangeChoose;

  void OnCreate() override;

 private:
  Ref<OrderGoodItem> good;
  FIELDS(RefundGoodItem, Component, good)
};

// Which goods of an order are given back: [the order's number].
class RefundGoodGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  std::vector<std::shared_ptr<ApplyRefundDto>> chosen() const;
  void chooseAll(bool on);
  void apply();

  Ref<ItemList> content;
  Ref<Toggle> all;
  Ref<Node> btn;
  Ref<ListNote> empty;
  FIELDS(RefundGoodGui, BaseGui, content, all, empty, btn)
  std::vector<std::shared_ptr<ApplyRefundDto>> goods_;
};

}  // namespace citywalk
