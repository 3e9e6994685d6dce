#pragma once
#include "framework/kernel/controller_base.hpp"
#include "net/ask_list.hpp"
#include "records/goods.hpp"

namespace citywalk {

// What visitors have written about their days here, as far as it has been read.
class NoteCtrl : public ControllerBase {
 public:
  // The next notes; with the first page it begins anew. None when they can't be had.
  Task<SharedList<TravelNoteResutlDto>> LoadData(int curPage, int maxNum);

  std::vector<std::shared_ptr<TravelNoteResutlDto>> Notes;
};

}  // namespace citywalk
