#include "app/rewards/coins/lottery_gui.hpp"

#include "app/account/user_ctrl.hpp"
#include "app/account/user_info_service.hpp"
#include "app/account/user_service.hpp"
#include "app/channel/socket_helper.hpp"
#include "app/common/common_service.hpp"
#include "framework/device/audio_manager.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/gui_header.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(LotteryGui);

namespace {
constexpr int kPriceOfADraw = 3;  // among the uses of coins
}

void LotteryGui::Init() {
  BaseGui::Init();
  Header->DoClose = false;
  Header->BackHandle = {this, &LotteryGui::back};
  OnClick("Pointer", {this, &LotteryGui::click});
  OnClick("Guide", {this, [this] { guide->SetActive(false); }});  // elsewhere: nothing is drawn and paid
  OnClick("Rect", {this, [this] {
                     guide->SetActive(false);
                     click();
                   }});
  for (const char* button : {"NextBtn", "GetAwardBtn", "CloseAwardBtn"})
    OnClick(button, {this, &LotteryGui::closeFrame});
  OnClick("Retry", {this, [this] {
                      if (isClick_) FillAgain();
                    }});
  OnClick("RecordBtn", {this, [this] {
                          if (isClick_) GuiManager::Instance->Open("LotteryRecordGui");
                        }});
  OnClick("GradeBg", [] { GuiManager::Instance->Open("GradeTaskTypeGui"); });
  AddObserver(NotificationName::RefreshUserInfo, {this, [this](const Args&) { refreshGrade(false); }});
}

Task<> LotteryGui::OnInitDataStart(Scope& opening) {
  AudioManager::Instance().PauseBackMusic();
  closeFrame();
  co_await getAwards();
  co_await refreshGrade(false);
  SendCommand(CtrlName::UserCtrl, CmdName::RefreshUserInfo, {RefreshUserInfo{}});
  co_await BaseGui::OnInitDataStart(opening);
}

void LotteryGui::OnAppearEnd() {
  guide->SetActive(SettingService::Instance->SetGuideComplete(GuideType::Lottery));
}

// Slots

Task<> LotteryGui::getAwards() {
  startAngle_ = 0;
  disc->SetRotation(0);
  awardList_ = co_await CommonService::Instance->GetLotteryAllAwardHph();
  retry->SetActive(awardList_.empty());
  ruleText->node().SetActive(false);
  if (awardList_.empty()) co_return;
  int price = co_await UserService::Instance->SpendGoldFunction(kPriceOfADraw);
  ruleText->node().SetActive(price > 0);
  ruleText->SetText(fmt::format("2.每次转转需消耗{}青枫币", price));
  awardList_.resize(AwardItemList.size());
  for (size_t i = 0; i < awardList_.size(); ++i) AwardItemList[i]->SetData(awardList_[i]);
}

Task<> LotteryGui::refreshGrade(bool anew) {
  if (anew) co_await UserInfoService::Instance->GetUserData();
  int coins = 0;
  if (SharedUser user = UserInfoService::Instance->mUserInfo)
    if (auto gold = std::ranges::find(user->golds, 1, &UserGold::gold_id); gold != user->golds.end())
      coins = gold->amount;
  gradeSum->SetText(std::to_string(coins));
}

// A draw

void LotteryGui::click() {
  if (isClick_ && !getAwardObj->ActiveSelf()) draw();
}

Task<> LotteryGui::draw() {
  isClick_ = false;
  drawn_.reset();
  if (!SocketHelper::Instance || !SocketHelper::Instance->IsClient)
    TipManager::Instance->Toast("网络连接异常");
  auto result = co_await CommonService::Instance->GetLotteryPhp();
  bool valid = result && result->id >= 0 && result->index >= 0 && result->index < std::ssize(AwardItemList);
  if (!valid) {
    isClick_ = true;
    if (result && result->id < 0) co_return TipManager::Instance->Toast("青枫币不足");
    SendCommand(CtrlName::AwardCtrl, CmdName::Award_Refresh);  // it may have been drawn and paid all the same
    co_return co_await refreshGrade(true);
  }
  drawn_ = result;
  spin(*result);
  co_await refreshGrade(true);
}

// Clockwise, until the slot stands under the pointer whatever stood there before.
void LotteryGui::spin(const LotteryAwardDto& drawn) {
  selectBg->SetActive(false);
  anniu->SetActive(false);
  zp_guang->SetActive(true);
  lights->SetLightFlicker(false);
  AudioManager::Instance().PlayAudio("lottery_turntable");
  float slot = static_cast<float>(drawn.index * (360 / std::ssize(AwardItemList)));
  float way = slot - 360 - (360 - startAngle_) - static_cast<float>(TurnAroundSum) * 360;
  float from = disc->LocalAngles().z;
  startAngle_ = 360 - slot;
  turn_ = Animate(*disc, AroundTime, [disc = disc, from, way](float share) {
            disc->SetRotation(from + way * share);
          }).SetEase(Ease::InOutCubic);
  turn_.OnComplete({this, [this, id = drawn.id] { stopped(id); }});
}

void LotteryGui::stopped(int awardId) {
  zp_guang->SetActive(false);
  lights->SetLightFlicker(true);
  bool won = awardId > 0;
  selectBg->SetActive(won);
  if (won) {
    showAward(*drawn_);
    AudioManager::Instance().PlayAudio("lottery_award");
    SendCommand(CtrlName::AwardCtrl, CmdName::Award_Refresh);
  }
  haveAward->SetActive(won);
  nullAward->SetActive(!won);
  getAwardObj->SetActive(true);
  isClick_ = true;
}

// As its slot tells of it, where the slots could be had.
void LotteryGui::showAward(const LotteryAwardDto& drawn) {
  LotteryItemDto award{.name = drawn.name, .num = drawn.num, .image = drawn.image, .unit = drawn.unit};
  if (!awardList_.empty()) award = awardList_[drawn.index];
  haveAwardText->SetText(fmt::format("获得{}{}{}", award.name, award.num, award.unit));
  Texture2DCacheTools::DrawImage(Opening(), award.image, getAwardIcon, cachedTextures_, 300, 200);
}

void LotteryGui::closeFrame() {
  getAwardObj->SetActive(false);
  selectBg->SetActive(false);
  anniu->SetActive(true);
}

// Leaving

void LotteryGui::back() {
  if (!isClick_ && !drawn_) return TipManager::Instance->Toast("正在抽奖！");
  GuiManager::Instance->Close(this);
}

// Whoever doesn't wait for the wheel has won all the same.
void LotteryGui::OnDisappearStart() {
  if (turn_.Playing()) {
    turn_.Kill();
    zp_guang->SetActive(false);
    if (drawn_ && drawn_->id > 0) {
      showAward(*drawn_);
      TipManager::Instance->Toast(haveAwardText->Text());
      SendCommand(CtrlName::AwardCtrl, CmdName::Award_Refresh);
    }
  }
  isClick_ = true;
  lights->StopLightFilcker();
  AudioManager::Instance().PlayBackGroundMusic();
  SendCommand(CtrlName::UserCtrl, CmdName::RefreshUserInfo, {RefreshUserInfo{}});
}

}  // namespace citywalk
