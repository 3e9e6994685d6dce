#pragma once
#include "app/rewards/coins/lottey_light.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/text/label.hpp"
#include "records/awards.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// A slot of the wheel.
class LotteyItem : public Component {
 public:
  void SetData(const LotteryItemDto& slot, Scope& showing);

 private:
  Ref<Label> itemName;
  Ref<Image> itemImage;
  FIELDS(LotteyItem, Component, itemName, itemImage)
  Texture2DCacheTools::Names cachedTextures_;
};

// The lucky wheel: a turn costs coins, and the server draws what it wins.
class LotteryGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearEnd() override;
  void Close() override;

  // Clockwise, so that the drawn slot ends at the pointer; `startAngle` tells where the disc has stopped.
  static float TurnOf(int index, int rotateAngle, float startAngle);

 private:
  // The slots, the price and the coins
  Task<> getAwards(Scope& opening);
  Task<> refreshGrade();
  void showGrade();

  // A turn
  Task<> clickLotteryBtn(Scope& opening);
  void showLottery();
  void stopped();
  void openAwardFrame();
  void closeFrame();
  void back();

  static constexpr float AroundTime = 7;

  Ref<citywalk::Node> disc, slots, selectBg, glow, guide, getAwardObj, haveAward, nullAward;
  Ref<LotteyLight> lights;
  Ref<Label> gradeSum, ruleText, haveAwardText;
  Ref<Image> getAwardIcon;
  FIELDS(LotteryGui, BaseGui, disc, slots, selectBg, glow, guide, getAwardObj, haveAward, nullAward, lights,
         gradeSum, ruleText, haveAwardText, getAwardIcon)

  std::vector<LotteryItemDto> awardList;
  std::optional<LotteryAwardDto> userAwardDto;  // of the present turn, until its frame is shown
  bool isClick = true;                          // nothing is under way
  float startAngle = 0;
  Tween turn_;
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
