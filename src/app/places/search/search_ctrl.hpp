#pragma once
#include "framework/kernel/controller_base.hpp"
#include "host/tasks/task.hpp"
#include "records/places.hpp"

namespace citywalk {

// Finds sights and service points of the current area by a piece of their name or address.
class SearchCtrl : public ControllerBase {
 public:
  Task<> GetSearchData();  // all that can be found
  bool Known = false;      // none of it is missing
  void ClearSearchData() { allSearchData.clear(); }

  // Those named so first, then those whose address has it too, then those that are only nearby, and last
  // those of a kind that is called so.
  const std::vector<SearchData>& SearchPlace(const std::string& key);

  std::vector<SearchData> allSearchData, CurSearchData;
};

}  // namespace citywalk
