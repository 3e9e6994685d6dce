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
  co_await BaseGui::OnInitDataStart(opening);
  if (args.Count() > 1) co_await fill(opening);
}

// Always seen from its top.
Task<> NoteGui::fill(Scope& opening) {
  Header->SetTitle(args.Get<std::string>(0));
  page->SetVerticalNormalizedPosition(1);
  auto wanted = args.Get<std::string>(1);
  if (jsonName == wanted) co_return;
  jsonName.clear();
  if (co_await noteView->Show(opening, wanted, args.Count() > 2, empty)) jsonName = wanted;
}

}  // namespace citywalk
