#pragma once
#include "framework/kernel/controller_base.hpp"
#include "net/ask_list.hpp"
#include "records/goods.hpp"

namespace citywalk {

// What visitors have written about their days here.
class NoteCtrl : public ControllerBase {
 public:
  // Pages begin with 1. None when they can't be had.
  Task<SharedList<TravelNoteResutlDto>> LoadData(int curPage, int maxNum);
};

}  // namespace citywalk
