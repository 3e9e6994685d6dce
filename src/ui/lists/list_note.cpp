#include "ui/lists/list_note.hpp"

#include "framework/screens/base_gui.hpp"
#include "framework/screens/on_tap.hpp"
#include "host/stage/part.hpp"

namespace citywalk {
HOST_COMPONENT(ListNote);

void ListNote::OnCreate() {
  OnTap(*this, Part(*failed, "Retry"), {this, [this] { Retry(); }});
}

void ListNote::Show(bool nothing, bool not_had) {
  node().SetActive(nothing || not_had);
  empty->SetActive(nothing);
  failed->SetActive(not_had);
}

void ListNote::fillPage() { node().GetInParents<BaseGui>()->FillAgain(); }

}  // namespace citywalk
