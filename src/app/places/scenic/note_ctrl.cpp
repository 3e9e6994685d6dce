#include "app/places/scenic/note_ctrl.hpp"

namespace citywalk {
HOST_COMPONENT(NoteCtrl);

Task<SharedList<TravelNoteResutlDto>> NoteCtrl::LoadData(int curPage, int maxNum) {
  if (curPage == 1) Notes.clear();
  auto more = co_await AskList<TravelNoteResutlDto>(
      fmt::format("/travel/get-travel-notes?start_index={}&get_count={}", Notes.size(), maxNum),
      {.New = false});
  if (more) Notes.insert(Notes.end(), more->begin(), more->end());
  co_return more;
}

}  // namespace citywalk
