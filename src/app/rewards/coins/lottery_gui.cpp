#include "app/rewards/coins/lottery_gui.hpp"

#include "app/account/user_ctrl.hpp"
#include "app/account/user_info_service.hpp"
#include "app/account/user_service.hpp"
#include "app/channel/socket_helper.hpp"
#include "app/common/common_service.hpp"
#include "app/rewards/coins/coins.hpp"
#include "framework/device/audio_manager.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/gui_header.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/settings/setting_service.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {
HOST_COMPONENT(LotteyItem);
HOST_COMPONENT(LotteryGui);

namespace {
constexpr int TurnAroundSum = 5;  // whole turns on the way
constexpr int kLotteryUse = 3;    // of coins
}  // namespace

void LotteyItem::SetData(const LotteryItemDto& slot, Scope& showing) {
  std::string name = slot.id < 1 ? "谢谢惠顾" : slot.name;
  itemName->SetText(slot.num > 1 ? fmt::format("{}*{}", name, slot.num) : name);
  itemImage->node().SetActive(slot.id > 0);
  Texture2DCacheTools::CleanTexture(cachedTextures_);
  Texture2DCacheTools::DrawImage(showing, slot.image, itemImage, cachedTextures_, 120, 120);
}

void LotteryGui::Init() {
  BaseGui::Init();
  Header->DoClose = false;
  Header->BackHandle = {this, &LotteryGui::back};
  for (const char* button : {"Pointer", "Guide"})
    OnClick(button, {this, [this] { clickLotteryBtn(Opening()); }});
  for (const char* button : {"NextBtn", "GetAwardBtn"}) OnClick(button, {this, &LotteryGui::closeFrame});
  OnClick("RecordBtn", {this, [this] {
                          if (isClick) GuiManager::Instance->Open("LotteryRecordGui");
                        }});
  OnClick("GradeBg", [] { GuiManager::Instance->Open("GradeTaskTypeGui"); });
  AddObserver(NotificationName::RefreshUserInfo, {this, [this](const Args&) { showGrade(); }});
}

// The slots, the price and the coins

Task<> LotteryGui::OnInitDataStart(Scope& opening) {
  startAngle = 0;
  disc->SetRotation(0);
  isClick = true;
  closeFrame();
  co_await getAwards(opening);
  showGrade();
  co_await BaseGui::OnInitDataStart(opening);
}

Task<> LotteryGui::getAwards(Scope& opening) {
  awardList = co_await CommonService::Instance->GetLotteryAllAwardHph();
  if (awardList.empty()) co_return;
  int price = co_await UserService::Instance->SpendGoldFunction(kLotteryUse);
  ruleText->SetText(fmt::format("1.每次转转都要重新开始\n2.每次转转需消耗{}青枫币", price));
  for (size_t i = 0; auto& slot : slots->Children())
    if (i < awardList.size()) slot->Get<LotteyItem>()->SetData(awardList[i++], opening);
}

void LotteryGui::showGrade() {
  gradeSum->SetText(std::to_string(CoinsOf(UserInfoService::Instance->mUserInfo)));
}

Task<> LotteryGui::refreshGrade() {
  co_await UserInfoService::Instance->GetUserData();
  showGrade();
}

void LotteryGui::OnAppearEnd() {
  guide->SetActive(SettingService::Instance->SetGuideComplete(GuideType::Lottery));
}

// A turn

Task<> LotteryGui::clickLotteryBtn(Scope& opening) {
  guide->SetActive(false);
  if (!std::exchange(isClick, false)) co_return;
  if (!SocketHelper::Instance->IsClient) TipManager::Instance->Toast(GeneralText::NetFailTip);
  userAwardDto = co_await CommonService::Instance->GetLotteryPhp();
  if (userAwardDto && userAwardDto->id >= 0) co_return showLottery();
  if (userAwardDto) TipManager::Instance->Toast("青枫币不足");
  userAwardDto.reset();
  isClick = true;
}

float LotteryGui::TurnOf(int index, int rotateAngle, float startAngle) {
  return static_cast<float>(index * rotateAngle - 360) - (360 - startAngle) - TurnAroundSum * 360;
}

// A slot that the wheel doesn't have counts as the first.
void LotteryGui::showLottery() {
  int count = static_cast<int>(slots->Children().size()), angle = 360 / count;
  int& index = userAwardDto->index;
  if (index < 0 || index >= count) index = 0;
  lights->SetLightFlicker(false);
  glow->SetActive(true);
  AudioManager::Instance().PlayAudio("lottery_turntable");
  turn_ = TurnBy(*disc, TurnOf(index, angle, startAngle), AroundTime);
  turn_.SetEase(Ease::InOutCubic).OnComplete({this, &LotteryGui::stopped});
  startAngle = static_cast<float>(360 - index * angle);
  refreshGrade();
}

void LotteryGui::stopped() {
  glow->SetActive(false);
  lights->SetLightFlicker(true);
  openAwardFrame();
  isClick = true;
}

void LotteryGui::openAwardFrame() {
  LotteryAwardDto won = *std::exchange(userAwardDto, std::nullopt);
  bool any = won.id > 0;
  selectBg->SetActive(any);
  haveAward->SetActive(any);
  nullAward->SetActive(!any);
  getAwardObj->SetActive(true);
  if (!any) return;
  AudioManager::Instance().PlayAudio("lottery_award");
  haveAwardText->SetText(fmt::format("获得{}{}{}", won.name, won.num, won.unit));
  Texture2DCacheTools::CleanTexture(cachedTextures_);
  Texture2DCacheTools::DrawImage(Opening(), won.image, getAwardIcon, cachedTextures_, 240, 240);
  SendCommand(CtrlName::AwardCtrl, CmdName::Award_Refresh);
}

void LotteryGui::closeFrame() {
  getAwardObj->SetActive(false);
  selectBg->SetActive(false);
}

// A turn that nobody watches any more has still been won.
void LotteryGui::back() {
  if (!isClick && !userAwardDto) return TipManager::Instance->Toast("正在抽奖！");
  GuiManager::Instance->Close(this);
}

void LotteryGui::Close() {
  BaseGui::Close();
  turn_.Kill();
  glow->SetActive(false);
  lights->SetLightFlicker(true);
  if (userAwardDto && userAwardDto->id > 0) SendCommand(CtrlName::AwardCtrl, CmdName::Award_Refresh);
  userAwardDto.reset();
  isClick = true;
  SendCommand(CtrlName::UserCtrl, CmdName::RefreshUserInfo, {RefreshUserInfo{}});
}

}  // namespace citywalk
