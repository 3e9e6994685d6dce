#include "app/places/scenic/travel_notes_gui.hpp"

#include "framework/screens/gui_header.hpp"

namespace citywalk {
HOST_COMPONENT(TravelNotesGui);

void TravelNotesGui::SetArgs() {
  noteData_ = args.Need<std::shared_ptr<TravelNoteResutlDto>>(0);
  Header->SetTitle(noteData_->note_name);
  playTimeText->SetText(noteData_->start_time);
  dayNumText->SetText(noteData_->days_num);
  priceText->SetText(noteData_->per_capita_consume);
  partnerText->SetText(noteData_->partner);
}

Task<> TravelNotesGui::OnInitDataStart(Scope& opening) {
  if (!IsOpened) content->SetAnchoredPosition({0, 0});
  co_await BaseGui::OnInitDataStart(opening);
  co_await noteView->Show(opening, noteData_->json_path, false, empty);
}

}  // namespace citywalk
