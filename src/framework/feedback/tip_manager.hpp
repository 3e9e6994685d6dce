#pragma once
#include "framework/feedback/busyness.hpp"
#include "framework/feedback/check_network.hpp"
#include "framework/feedback/loding_tip.hpp"
#include "framework/feedback/show_pop.hpp"
#include "framework/feedback/toast.hpp"

namespace citywalk {

struct AdvancedPhone;

// The app's feedback layer: four popups, toast, busy indicator, loading tip, touch masks and the network
// check.
//
//   TipManager::Instance->ShowNewPop1(
//       {.message = "确定退出？", .title = GeneralText::PopTitle1, .okAction = {this, &MyGui::Leave}});
class TipManager : public BaseComponent {
 public:
  inline static Ref<TipManager> Instance;

  void ShowNewPop1(PopText text);  // title, message, two buttons
  void ShowNewPop2(PopText text);  // title, message, one button
  void ShowNewPop3(PopText text);  // as the first, with a subtitle
  void ShowNewPop4(PopText text);  // a plain message in a frame of fixed height
  void ShowInTurn(PopText text);   // the first, once no question is open any more: what nobody asked for
  void CloseNewPop(int layout);
  void CloseNewPop();  // all four, and those that wait
  bool IsNewPopFront() const;
  bool TakesBackKey();  // while something asks for an answer: the front popup hears it
  Task<> ShowPhone();
  void ShowPhone(const AdvancedPhone& phone);
  void ShowMessagePanel();

  void Toast(const std::string& message, float seconds = 1.5f);
  static void Tell(const std::string& message, float seconds = 1.5f);  // if there is a layer yet
  void LoadingPanel(const std::string& message, bool state);
  void SetAutoConnectMask(bool active, const std::string& tips = "网络中断，重连中...");
  void SetConnectFailTips(bool active);
  Callback<> onReconnect;          // the button beside these tips
  void LiftLasting(float height);  // what may stand for long, above the tabs

  void CheckNet();
  void ReCheckNet();

  void OnCreate() override;
  void Loaded() override;
  void OnUpdate() override;

  Ref<ShowPop> newShowpop1, newShowpop2, newShowpop3, newShowpop4;
  Ref<citywalk::Toast> toast;
  Ref<Busyness> busyness;
  Ref<LodingTip> loading;
  Ref<Node> MaskGo, UIMaskGo;  // block all touch
  Ref<Node> autoConnectGo, lasting, connectFailGo, connectFailBtn;
  Ref<Label> autoConnectText;
  FIELDS(TipManager, BaseComponent, newShowpop1, newShowpop2, newShowpop3, newShowpop4, toast, busyness,
         loading, MaskGo, UIMaskGo, autoConnectGo, lasting, connectFailGo, connectFailBtn, autoConnectText)
  Ref<CheckNetwork> checkNetwork;
  bool loadingPanelState = false;

 private:
  ShowPop* pop(int layout) const;
  void showPop(int layout, PopText text);
  Task<> showInTurn(Scope&, PopText text);
  void onBusynessStart(const Args& args);
  void onBusynessEnd(const Args& args);
  void onOverTime();
  void setMaskEnable(const Args& args);

  Scope waiting_{*this};
};

// A phone number that stands for itself, with a question of its own.
struct AdvancedPhone {
  std::string Number;
};

}  // namespace citywalk
