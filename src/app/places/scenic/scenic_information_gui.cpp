#include "app/places/scenic/scenic_information_gui.hpp"

#include "app/places/scenic/travel_notes_gui.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/gui_manager.hpp"
#include "net/ask_list.hpp"

namespace citywalk {
HOST_COMPONENT(ScenicInformationGui);
HOST_COMPONENT(ScenicNoteItem);

void ScenicNoteItem::Show(const std::shared_ptr<TravelNoteResutlDto>& note, Scope& filling) {
  nameText->SetText(note->note_name);
  facts->SetText(fmt::format("{} · {}", note->days_num, note->partner));
  Texture2DCacheTools::CleanTexture(cachedTextures_);
  Texture2DCacheTools::DrawImage(filling, note->note_picture, icon, cachedTextures_, 686);
  EventTriggerListener::Get(node()).OnClickCallback = [note](citywalk::Node*) {
    GuiManager::Instance->Open<TravelNotesGui>({note});
  };
}

Task<> ScenicInformationGui::OnInitDataStart(Scope& opening) {
  co_await view->Show(
      [](int page, int limit) {
        return AskList<TravelNoteResutlDto>(
            fmt::format("/travel/get-travel-notes?start_index={}&get_count={}", (page - 1) * limit, limit),
            {.New = false});
      },
      &ScenicNoteItem::Show);
  co_await BaseGui::OnInitDataStart(opening);
}

}  // namespace citywalk
