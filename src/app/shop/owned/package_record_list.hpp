#pragma once
#include "ui/lists/page_table_view.hpp"

namespace citywalk {

// The packages that the visitor has bought, page by page; that of the chosen line stands first.
class PackageRecordList : public Component {
 public:
  void Load();  // from the first page on

  void OnCreate() override;

 private:
  Task<> load(Scope& loading);

  Scope loading_{*this};
};

}  // namespace citywalk
