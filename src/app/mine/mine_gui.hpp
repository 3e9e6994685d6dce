#pragma once
#include "framework/screens/base_gui.hpp"
#include "host/controls/scroll_area.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/text/fitter_by_text.hpp"

namespace citywalk {

// The visitor's own page: who they are, what they have, and the ways to profile and settings.
class MineGui : public BaseGui {
 public:
  inline static Ref<MineGui> Instance;

  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearEnd() override;

  void OnCreate() override { Instance = this; }
  void OnEnable() override;

 private:
  Task<> loadUserData();
  void refreshUserInfo(const Args& args);
  void updateCollectSum(const Args& args);
  Task<> loadAwards();
  Task<> checkMail();

  Ref<ScrollArea> mainView;
  Ref<RawImage> userIcon;
  Ref<Label> userName, signature, levelName, gradeSum, awardCount, collectSum;
  Ref<FitterByText> collectSumText;
  Ref<Node> readPoint;  // there is unread mail
  Ref<ItemList> awardView;
  Ref<Node> guidePos;  // what a newcomer is told of
  FIELDS(MineGui, BaseGui, mainView, userIcon, userName, signature, levelName, gradeSum, awardCount,
         collectSum, collectSumText, readPoint, awardView, guidePos)
  Scope head_{*this};  // of the latest profile
};

}  // namespace citywalk
