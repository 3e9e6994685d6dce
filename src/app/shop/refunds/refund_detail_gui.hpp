#pragma once
#include "framework/screens/base_gui.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// What became of goods that were given back: [the order's id, the goods'].
class RefundDetailGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Ref<Label> price, refund, applyTime, handleTime, opinion;
  Ref<Node> opinionView;  // once it is decided
  FIELDS(RefundDetailGui, BaseGui, price, refund, applyTime, handleTime, opinion, opinionView)
};

}  // namespace citywalk
