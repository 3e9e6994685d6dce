#pragma once
#include "framework/screens/base_component.hpp"

namespace citywalk {

// What stands in the place of a list without rows: that there is nothing, or that it couldn't be had, with a
// button that asks again.
class ListNote : public BaseComponent {
 public:
  template <class List>
  void Show(const std::optional<List>& list) {
    Show(list && list->empty(), !list);
  }
  template <class Rows>
  void Show(const Rows& rows, bool had) {  // those that are shown of a list
    Show(had && rows.empty(), !had);
  }
  void Show(bool nothing, bool not_had);
  void Hide() { Show(false, false); }
  bool Shown() const { return node().ActiveSelf(); }

  Callback<> Retry = {this, &ListNote::fillPage};

  void OnCreate() override;

 private:
  void fillPage();

  Ref<Node> empty, failed;
  FIELDS(ListNote, BaseComponent, empty, failed)
};

}  // namespace citywalk
