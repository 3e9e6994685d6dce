#pragma once
#include "framework/screens/base_gui.hpp"
#include "ui/lists/page_table_view.hpp"

namespace citywalk {

// All awards that the visitor owns.
class AllAwardGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Ref<PageTableView> awards;
  FIELDS(AllAwardGui, BaseGui, awards)
};

}  // namespace citywalk
