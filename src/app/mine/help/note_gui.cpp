#include "app/mine/help/note_gui.hpp"

#include "framework/screens/gui_header.hpp"

namespace citywalk {
HOST_COMPONENT(NoteGui);

Task<> NoteGui::OnInitDataStart(Scope& opening) {
  if (args.Count() > 1) {
    auto wanted = args.Get<std::string>(1);
    if (jsonName == wanted) {
      noteView->node().SetAnchoredPosition({0, 0});
    } else {
      Header->SetTitle(args.Get<std::string>(0));
      jsonName.clear();
      if (co_await noteView->Load(wanted, true, args.Count() > 2, true)) jsonName = wanted;
    }
  }
  co_await BaseGui::OnInitDataStart(opening);
}

}  // namespace citywalk
