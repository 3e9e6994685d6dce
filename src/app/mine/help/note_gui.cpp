#include "app/mine/help/note_gui.hpp"

#include "app/places/scenic/scenic_spot_service.hpp"
#include "framework/screens/gui_header.hpp"

namespace citywalk {
HOST_COMPONENT(NoteGui);

Task<> NoteGui::OnInitDataStart(Scope& opening) {
  if (int area = args.Count() == 1 ? args.Get<int>(0) : 0) {
    auto overview = co_await ScenicSpotService::Instance->GetGeneralSituationById(area);
    if (!overview) throw std::runtime_error("the overview can't be had");
    args = {overview->name, overview->json};
  }
  if (args.Count() > 1) co_await fill(opening);
  co_await BaseGui::OnInitDataStart(opening);
}

// Always seen from its top.
Task<> NoteGui::fill(Scope&) {
  Header->SetTitle(args.Get<std::string>(0));
  page->SetVerticalNormalizedPosition(1);
  auto wanted = args.Get<std::string>(1);
  if (jsonName == wanted) co_return;
  jsonName.clear();
  bool there = co_await noteView->Load(wanted, true, args.Count() > 2, false);
  if (there) jsonName = wanted;
  empty->Show(false, !there);
}

}  // namespace citywalk
