#pragma once
#include "framework/feedback/http_busyness.hpp"
#include "framework/kernel/notification_core.hpp"
#include "framework/screens/base_component.hpp"
#include "host/data/fields.hpp"
#include "host/stage/tween.hpp"

namespace citywalk {

class Core;
class GuiHeader;

enum class UILayer { BasicUI, OverlayUI, PanelUpper, MainUI };
BOOST_DESCRIBE_ENUM(UILayer, BasicUI, OverlayUI, PanelUpper, MainUI)

// How a screen comes into view and leaves it. The _EASE_OUT styles move like their plain twins.
enum class ShowStyle {
  NoEffect,
  PopMiddle,
  MoveUp,
  MoveDown,
  MoveLeft,
  MoveRight,
  MoveUp_EASE_OUT,
  MoveDown_EASE_OUT,
  MoveLeft_EASE_OUT,
  MoveRight_EASE_OUT,
  Random
};
BOOST_DESCRIBE_ENUM(ShowStyle, NoEffect, PopMiddle, MoveUp, MoveDown, MoveLeft, MoveRight, MoveUp_EASE_OUT,
                    MoveDown_EASE_OUT, MoveLeft_EASE_OUT, MoveRight_EASE_OUT, Random)

// Base of every screen. A screen finds its controls in Init, reads its arguments in SetArgs, and fills itself
// in OnInitDataStart: that awaits what it needs and then the base version, which brings the screen into view.
// Each opening has a scope of its own, which ends when the screen closes or opens again, so that a late reply
// fills nothing.
class BaseGui : public BaseComponent {
 public:
  // For the screens
  virtual void Init();
  virtual void SetArgs() {}
  virtual Task<> OnInitDataStart(Scope& opening);
  virtual void OnInitDataEnd();  // all data are there: into view
  virtual void OnAppearStart() {}
  virtual void OnAppearEnd() {}
  virtual void OnDisappearStart() {}
  virtual void OnDisappearEnd() {}
  virtual void Refresh() { FillAgain(); }  // what it shows has changed elsewhere
  void Cleanup() override;

  // The control that leads back, which the back key taps: the title bar's, else the screen's own
  virtual Node* BackButton() const;

  // For the screen manager
  void Park();  // active where nobody sees it
  void SetArgsStart(Args given);
  bool Arriving() const { return arriving_; }  // still parked, until its data are there
  bool Leaving() const { return leaving_ && moveTween_.Playing(); }
  virtual void Open();
  virtual void Close();

  // A request of this moment is given up, because the visitor goes on without a network. Did the page open
  // with it? Then it is filled anew, where it stands, once there is a network.
  void GoWithout(double asked);
  bool Lacks() const { return lacks_ && IsOpened; }
  void FillAgain();
  virtual void Hide();  // without animation; the screen stays open
  virtual void Show();
  void OnDisable() override;

  // Loads that the opening waits for
  void AddInitTask(Task<> task);
  void RemoveInitTask(const Task<>& task);
  virtual void TaskChange() {}  // one came or went

  Event<BaseGui*> OnCloseAction, OnOpenAction;
  Callback<BaseGui*> OnAppearEndAction;
  void AddOpenAction(Callback<BaseGui*> action) { OnOpenAction.Add(std::move(action)); }
  void RemoveOpenAction(const Callback<BaseGui*>& action) { OnOpenAction.Remove(action); }
  void AddCloseAction(Callback<BaseGui*> action) { OnCloseAction.Add(std::move(action)); }
  void RemoveCloseAction(const Callback<BaseGui*>& action) { OnCloseAction.Remove(action); }

  // Commands and notifications. Observers end with the screen.
  void SendCommand(const std::string& controller, const std::string& command, const Args& args = {});
  void PostNotification(const std::string& name, const Args& args = {});
  void AddObserver(const std::string& name, NotifierParamsObject callback);
  void RemoveObserver(const std::string& name, const NotifierParamsObject& callback);
  Core& CoreMgr() const;

  // A tap on a control, by its key in the layout. It sounds, unless `sound` is empty.
  void OnClick(const std::string& name, Callback<> action, const std::string& sound = "click");

  // Into view and out of it; each ends the animation before it
  void TweenStart(Node& screen, ::citywalk::ShowStyle style, bool show);
  void NoEffShow(bool show) { TweenEnd(show); }
  void PopMidShow(Node& screen, bool show);
  void MoveShow(Node& screen, ::citywalk::ShowStyle style, bool show);
  void TweenEnd(bool show);
  static ::citywalk::ShowStyle RandomStyle();

  UILayer BelongLayer = UILayer::BasicUI;
  citywalk::ShowStyle ShowStyle = citywalk::ShowStyle::NoEffect;
  bool IsReleaseWhenLogout = false;
  std::string Heading;  // gives the page a title bar with a way back
  FIELDS(BaseGui, BaseComponent, BelongLayer, ShowStyle, IsReleaseWhenLogout, Heading)

  Ref<GuiHeader> Header;  // from Init on: for another title, ground or way back

  bool IsOpened = false, IsInited = false, IsHide = false, IsMark = false;
  bool IsBase = false;          // the back key asks to quit instead of closing it
  bool EndsByItself = false;    // a guide, a download, a look through the camera: no way to the map closes it
  bool NeedsChannel = false;    // what is tapped there without one would be lost
  bool AnswersBackKey = false;  // by itself
  bool FillsAgain = false;      // pages with a title bar do
  int tagAppear = 0;            // bits for the screens' own use
  Args args;                    // of the latest opening

 protected:
  Scope& Opening() { return opening_; }  // ends when the screen closes or opens again

 private:
  Task<> openWithData(Scope& opening);
  void endTweenBefore(Node& screen);

  Scope opening_{*this};
  std::vector<Task<>> initTasks_;
  std::optional<BusyHold> busy_;
  bool arriving_ = false, leaving_ = false, lacks_ = false;
  double opened_ = 0;
  Tween moveTween_;
};

// Base of panels that only have to clean up.
class PanelGui : public Component {
 public:
  virtual void Cleanup() {}
};

// A loaded screen and whether it was open, and a screen under a key.
struct BackLoadedGui {
  Ref<BaseGui> basegui;
  bool isOpen = false;
};
struct BaseGuiStack {
  std::string key;
  Ref<BaseGui> baseGui;
};

}  // namespace citywalk
