#include "app/places/scenic/scenic_information_gui.hpp"

#include "app/places/scenic/note_ctrl.hpp"
#include "app/places/scenic/travel_notes_gui.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"

namespace citywalk {
HOST_COMPONENT(ScenicInformationGui);
HOST_COMPONENT(ScenicNoteItem);

void ScenicNoteItem::Show(const std::shared_ptr<TravelNoteResutlDto>& note, Scope& filling) {
  nameText->SetText(note->note_name);
  std::vector<std::string> known{note->days_num, note->partner};
  std::erase(known, "");
  facts->SetText(fmt::format("{}", fmt::join(known, " · ")));
  cachedTextures_.Show(filling, note->note_picture, icon, 686);
  OnRowTap(*this, node(), [note] { GuiManager::Instance->Open<TravelNotesGui>({note}); });
}

Task<> ScenicInformationGui::OnInitDataStart(Scope& opening) {
  Ref<NoteCtrl> notes = CoreMgr().GetController<NoteCtrl>(CtrlName::NoteCtrl);
  co_await view->Show([notes](int page, int limit) { return notes->LoadData(page, limit); },
                      &ScenicNoteItem::Show);
  co_await BaseGui::OnInitDataStart(opening);
}

}  // namespace citywalk
