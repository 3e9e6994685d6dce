#include "app/lines/choosing/line_item_helper.hpp"

#include "app/channel/socket_helper.hpp"
#include "app/lines/choosing/line_on_map.hpp"
#include "app/main/main_gui.hpp"
#include "app/story/dialogue/dialog_options_red_service.hpp"
#include "app/town/lines/line_service.hpp"
#include "framework/feedback/http_busyness.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/feedback/touch_mask.hpp"
#include "framework/kernel/core.hpp"

namespace citywalk {
namespace {

constexpr const char* kDissolved = "您之前所在的多人本房间已解散，是否重置该剧本，从而能够重新体验剧本？";

void Question(PopText text) {
  text.title = "温馨提示";
  TipManager::Instance->ShowNewPop1(std::move(text));
}

Task<std::optional<LineState>> StateOf(int userLineId) {
  TouchMask mask;
  BusyHold busy;
  co_return co_await LineService::Instance->GetLineState(userLineId);
}

bool HasRoom() { return Lines().roomUserLineId != 0; }
bool HasRoomOf(int userLineId) { return HasRoom() && Lines().roomUserLineId == userLineId; }

}  // namespace

// Open and switch

Task<> LineItemHelper::CheckLineState(bool hasOpenLine) {
  std::optional<LineState> state;
  int line = userLineId_;
  {
    BusyHold busy({0.5f, BusyType::StartJoureny});
    state = co_await LineService::Instance->GetLineState(line);
  }
  if (left() || line != userLineId_) co_return;  // they went back meanwhile, or the row shows another one
  hasOpenLine ? switchLineCheck(state) : openLineCheck(state);
}

void LineItemHelper::openLineCheck(const std::optional<LineState>& state) {
  if (!state || !state->is_many || HasRoomOf(userLineId_)) return switchLine_();
  bool isPlay = state->is_play;
  if (!HasRoom()) {
    checkResetLine(isPlay, false, true);
    return;
  }
  Question({.message = "当前已有多人本组建房间，若开启其他剧本，"
                       "<color=#FFBA27>已组建房间的多人本将不可用</color>，您确定要开启剧本？",
            .ok = "确定开启",
            .okAction = {this, [this, isPlay] { checkResetLine(isPlay, false, true); }}});
}

void LineItemHelper::switchLineCheck(const std::optional<LineState>& state) {
  if (!state || !state->is_many || HasRoomOf(userLineId_)) return tipSureSwitchLine(true);
  bool isPlay = state->is_play;
  if (!HasRoom()) {
    checkResetLine(isPlay, true, true);
    return;
  }
  Question({.message = "当前已有多人本组建房间，若切换其他剧本，"
                       "<color=#FFBA27>已组建房间的多人本将不可用</color>，您确定要切换剧本？",
            .ok = "取消",
            .cancle = "确定切换",
            .cancleAction = {this, [this, isPlay] { checkResetLine(isPlay, true, false); }}});
}

// A story that others have begun has to be reset first.
Task<> LineItemHelper::checkResetLine(bool isPlay, bool switchLine, bool tipSwitch) {
  if (!isPlay) {
    switchLine ? tipSureSwitchLine(tipSwitch) : switchLine_();
  } else if (switchLine) {
    co_await ResetLine(false, 1);
  } else {
    Question({.message = kDissolved, .ok = "取消", .cancle = "确定重置", .cancleAction = {this, [this] {
                                                                                            ResetLine(false,
                                                                                                      1);
                                                                                          }}});
  }
}

void LineItemHelper::tipSureSwitchLine(bool needTip) {
  if (!needTip) return switchLine_();
  Question({.message = "是否切换剧本", .ok = "切换", .okAction = switchLine_});
}

// Close

Task<> LineItemHelper::CheckCloseLineState(bool needTips) {
  int closing = LineService::Instance->GetChooseUserLineId();
  bool together = HasRoomOf(closing);
  if (together) {
    auto state = co_await StateOf(closing);
    if (needTips && left()) co_return;
    together = state && state->is_many;
  }
  Callback<> close = closeLine_;
  if (together) close = {this, &LineItemHelper::closeMultipleLine};
  if (!needTips) co_return close();
  Question({.message = together ? "是否关闭当前剧本\n（<color=#FFBA27>剧本正在进行中</color>，"
                                  "中途离开会影响其他玩家体验）"
                                : "是否关闭当前剧本",
            .ok = "关闭",
            .okAction = close});
}

void LineItemHelper::closeMultipleLine() {
  SocketHelper::Instance->SendRoomTmpLeaveRoom();
  closeLine_();
}

// Reset

Task<> LineItemHelper::ResetLine(bool needCloseLine, int isMult) {
  std::optional<LineResetLeftTime> left_time;
  {
    TouchMask mask;
    BusyHold busy;
    left_time = co_await LineService::Instance->GetLineRestLeftTime(userLineId_);
  }
  if (left() || (isMult == 1 && !left_time)) co_return;
  Question({.message = "是否确认重置剧本，重新进行体验？\n（若当前剧本正在进行，进度将清除，请谨慎操作）",
            .ok = "取消",
            .cancle = "确定重置",
            .cancleAction = {this, [=, this] { Reset(needCloseLine, isMult); }}});
}

Task<bool> LineItemHelper::Reset(bool needCloseLine, int isMult) {
  LineService& lines = *LineService::Instance;
  int line = userLineId_;
  TouchMask mask;
  BusyHold busy;
  auto answer = co_await lines.PostRestLine(line, isMult);
  if (!answer) {  // what the map shows may be over
    if (lines.IsLineChoose(line)) TakeLineFromMap();
    TipManager::Instance->Toast("没有收到答复，请先看看【我的线路】");
    co_return false;
  }
  if (!*answer) {
    TipManager::Instance->Toast("剧本重置失败！！！");
    co_return false;
  }
  if (needCloseLine && lines.IsLineChoose(line)) co_await CheckCloseLineState(false);
  DialogOptionsRedService::Instance->ClearRedTips(line);
  if (lines.roomUserLineId == line) lines.roomUserLineId = 0;
  if (line == userLineId_) WasReset();
  TipManager::Instance->Toast("剧本重置成功");
  co_return true;
}

// The map finds that the chosen story's room is gone.

Task<> LineItemHelper::CheckLineTip(int userLineId, bool needScaleMap) {
  userLineId_ = userLineId;
  auto state = co_await StateOf(userLineId);
  if (!state || !state->is_many || !state->is_play) co_return;
  Question({.message = kDissolved,
            .ok = "关闭剧本",
            .cancle = "确定重置",
            .okAction = {this, [=, this] { closeCurLine(needScaleMap); }},
            .cancleAction = {this, [=, this] {
                               closeCurLine(needScaleMap);
                               ResetLine(false, 1);
                             }}});
}

void LineItemHelper::closeCurLine(bool needScaleMap) {
  TakeLineFromMap(needScaleMap);
  MainGui::Instance->ResumeUI();
}

}  // namespace citywalk
