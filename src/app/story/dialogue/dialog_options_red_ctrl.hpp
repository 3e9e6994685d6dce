#pragma once
#include "app/town/records/dialogues.hpp"
#include "app/town/records/explore_dto.hpp"
#include "framework/kernel/controller_base.hpp"

namespace citywalk {

// "DialogOptionsRedCtrl": when something new can be said to somebody whom the visitor has met already, the
// point gets a red dot until they talk again.
class DialogOptionsRedCtrl : public ControllerBase {
 public:
  inline static Ref<DialogOptionsRedCtrl> Instance;

  bool NeedRedTip(int exploreId) const;
  bool NeedRedTip() const;  // at any point of the line

  void OnCreate() override;

 private:
  void refresh();
  void check();
  void seen(const Args& args);
  void tell();

  std::map<int, std::shared_ptr<OptionDto>> needTipOptionsDic_;  // not offered yet
  std::map<int, SharedExplore> optionArRelationDic_;             // where they will be
  bool needUpdate_ = false;                                      // another line has come
};

}  // namespace citywalk
