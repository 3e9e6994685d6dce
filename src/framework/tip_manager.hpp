#pragma once
#include "framework/base_component.hpp"
#include "host/event.hpp"

namespace citywalk {

class ShowPop;
class Toast;
class Busyness;
class LodingTip;
class CheckNetwork;
class Label;
struct AdvancedPhone;

// What a popup says and does. Actions may be absent.
struct PopText {
  std::string message;
  std::string title;
  std::string ok = "确认";
  std::string cancle = "取消";
  Callback<> okAction;
  Callback<> cancleAction;
  Callback<const std::string&> textAction;  // a link in the message was tapped
  bool open = false;                        // stays after the confirm button
  std::string messageColor = "555555";      // empty: the label's own
  std::string subtitle;                     // layout 3 only
  bool closeShow = false;                   // layout 2 only: with the cancel button
};

// The app's feedback layer: four popups, toast, busy indicator, loading tip, touch masks and the network check.
//
//   TipManager::Instance->ShowNewPop1({.message = "确定退出？", .title = "温馨提示", .okAction = {this, &X::Leave}});
class TipManager : public BaseComponent {
 public:
  inline static Ref<TipManager> Instance;

  void ShowNewPop1(PopText text);  // title, message, two buttons
  void ShowNewPop2(PopText text);  // title, message, one button
  void ShowNewPop3(PopText text);  // as the first, with a subtitle
  void ShowNewPop4(PopText text);  // a plain message in a frame of fixed height
  void CloseNewPop();
  bool IsNewPopFront() const;
  Task<> ShowPhone();
  void ShowPhone(const AdvancedPhone& phone);
  void ShowMessagePanel();

  void Toast(const std::string& message, float seconds = 1.5f);
  void LoadingPanel(const std::string& message, bool state);
  void SetAutoConnectMask(bool active, const std::string& tips = "网络中断，重连中...");
  void SetConnectFailTips(bool active);

  void CheckNet();
  void ReCheckNet();

  void OnCreate() override;
  void Loaded() override;
  void Cleanup() override;

  Ref<Node> MaskGo, UIMaskGo;  // block all touch

 private:
  void showPop(int layout, PopText text);
  void onBusynessStart(const Args& args);
  void onBusynessEnd(const Args& args);
  void onOverTime();
  void onCheckNet(const Args& args);
  void setMaskEnable(const Args& args);

  Ref<ShowPop> newShowpop1, newShowpop2, newShowpop3, newShowpop4;
  Ref<citywalk::Toast> toast;
  Ref<Busyness> busyness;
  Ref<LodingTip> loading;
  Ref<CheckNetwork> checkNetwork;
  Ref<Node> autoConnectGo, connectFailGo;
  Ref<Label> autoConnectText;
  bool loadingPanelState = false;
};

}  // namespace citywalk
