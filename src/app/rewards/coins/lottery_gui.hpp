#pragma once
#include "app/rewards/coins/lottery_views.hpp"
#include "framework/screens/base_gui.hpp"

namespace citywalk {

// The lucky wheel: the server draws, the disc turns until the drawn slot stands under the pointer.
class LotteryGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearEnd() override;
  void OnDisappearStart() override;

 private:
  // Before
  Task<> getAwards();
  Task<> refreshGrade(bool anew);

  // A draw
  void click();
  Task<> draw();
  void spin(const LotteryAwardDto& drawn);
  void stopped(int awardId);
  void showAward(const LotteryAwardDto& drawn);
  void closeFrame();
  void back();

  Ref<Node> disc, retry, selectBg, getAwardObj, haveAward, nullAward, zp_guang, anniu, guide;
  Ref<LotteyLight> lights;
  Ref<RawImage> getAwardIcon;
  Ref<Label> haveAwardText, ruleText, gradeSum;
  std::vector<Ref<LotteyItem>> AwardItemList;  // in the order in which they pass the pointer
  int TurnAroundSum = 5;                       // whole turns of a spin, beside the way to the slot
  float AroundTime = 7;
  FIELDS(LotteryGui, BaseGui, disc, retry, selectBg, getAwardObj, haveAward, nullAward, zp_guang, anniu,
         guide, lights, getAwardIcon, haveAwardText, ruleText, gradeSum, AwardItemList, TurnAroundSum,
         AroundTime)

  std::vector<LotteryItemDto> awardList_;
  float startAngle_ = 0;  // by which the disc falls short of a whole turn
  bool isClick_ = true;   // nothing is drawn or turns
  std::optional<LotteryAwardDto> drawn_;
  Tween turn_;
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
