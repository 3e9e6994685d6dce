#include "app/places/scenic/note_ctrl.hpp"

#include "app/common/common_service.hpp"

namespace citywalk {
HOST_COMPONENT(NoteCtrl);

Task<SharedList<TravelNoteResutlDto>> NoteCtrl::LoadData(int curPage, int maxNum) {
  return CommonService::Instance->GetTravelNoteSum((curPage - 1) * maxNum, maxNum);
}

}  // namespace citywalk
