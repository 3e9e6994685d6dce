#include "app/places/scenic/note_ctrl.hpp"

#include "app/common/common_service.hpp"

namespace citywalk {
HOST_COMPONENT(NoteCtrl);

Task<SharedList<TravelNoteResutlDto>> NoteCtrl::LoadData(int curPage, int maxNum) {
  if (curPage == 1) Notes.clear();
  auto more = co_await CommonService::Instance->GetTravelNoteSum(static_cast<int>(Notes.size()), maxNum);
  if (more) Notes.insert(Notes.end(), more->begin(), more->end());
  co_return more;
}

}  // namespace citywalk
