#pragma once
#include "framework/screens/base_component.hpp"

namespace citywalk {

// The foot of a paged list: says that more is being loaded, or that there is no more.
class LoadMore : public BaseComponent {
 public:
  void SetNullData(bool none);
  bool IsShow() const { return node().LocalScale().x == 1; }
  void SetShow(bool shown) { node().SetScale(shown ? 1 : 0); }
  void Show() { SetShow(true); }

  Ref<Node> loadingView, nullView;
  FIELDS(LoadMore, BaseComponent, loadingView, nullView)

  void OnCreate() override;
};

}  // namespace citywalk
