#include "framework/screens/base_gui.hpp"

#include "framework/feedback/check_network.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_header.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/utils/utils.hpp"
#include "host/base/log.hpp"
#include "host/input/input.hpp"
#include "host/stage/node_ref.hpp"

namespace citywalk {
namespace {

glm::vec3 OffsetOf(ShowStyle style, glm::vec2 screen) {
  switch (style) {
    case ShowStyle::MoveUp:
    case ShowStyle::MoveUp_EASE_OUT:
      return {0, screen.y, 0};
    case ShowStyle::MoveDown:
    case ShowStyle::MoveDown_EASE_OUT:
      return {0, -screen.y, 0};
    case ShowStyle::MoveLeft:
    case ShowStyle::MoveLeft_EASE_OUT:
      return {-screen.x, 0, 0};
    default:
      return {screen.x, 0, 0};
  }
}

}  // namespace

void BaseGui::Init() {
  IsInited = true;
  if (Heading.empty()) return;
  FillsAgain = true;
  GuiHeader::Create(*this, Heading);
}

void BaseGui::Cleanup() {
  IsInited = IsLoaded = false;
  opening_.End();
  busy_.reset();
}

void BaseGui::SetArgsStart(Args given) {
  opening_.End();
  busy_.reset();
  lacks_ = false;
  opened_ = host().Clock.Now();
  args = std::move(given);
  args.Page = node().Name();
}

void BaseGui::Park() {
  endTweenBefore(node());
  leaving_ = false;
  node().SetLocalPosition(glm::vec3(10'000'000));
  IsOpened = false;
  arriving_ = true;
  node().SetActive(true);
}

// Parked off-screen until its data have arrived; the busy indicator shows when that takes longer than a
// second.
void BaseGui::Open() {
  OnOpenAction(this);
  node().SetLast();
  Park();
  busy_.emplace(Args{1});
  openWithData(opening_);
}

void BaseGui::GoWithout(double asked) {
  constexpr double kMoment = 0.5;  // in which an opening asks for its data
  bool outdated = CheckNetwork::Instance && CheckNetwork::Instance->AnswerLost >= opened_;
  if (FillsAgain && asked >= opened_ && (arriving_ || outdated || asked < opened_ + kMoment)) lacks_ = true;
}

void BaseGui::FillAgain() {
  if (Leaving()) return;  // a late answer would bring it back
  lacks_ = false;
  SetArgsStart(args);
  SetArgs();
  busy_.emplace(Args{1});
  openWithData(opening_);
}

// A screen whose data can't be had closes and says so, instead of staying out of sight under a busy
// indicator.
Task<> BaseGui::openWithData(Scope& opening) {
  bool ready = false;
  try {
    co_await OnInitDataStart(opening);
    ready = true;
  } catch (const std::exception& error) {
    LogError("{} could not open: {}", node().Name(), error.what());
  } catch (const Cancelled&) {
    LogWarning("{} could not open: a request was given up", node().Name());
  }
  if (ready) co_return;
  TipManager::Tell("页面加载失败，请稍后再试");
  GuiManager::Instance->Close(this);
}

Node* BaseGui::BackButton() const {
  if (Header && Header->BackButton()) return Header->BackButton();
  auto* refs = Get<NodeRef>();
  for (const char* name : {"Back", "Close"})
    if (Node* button = refs ? refs->FindLoosely(name) : nullptr; button && button->ActiveInTree())
      return button;
  return nullptr;
}

void BaseGui::AddInitTask(Task<> task) {
  if (std::ranges::find(initTasks_, task) != initTasks_.end()) return;
  initTasks_.push_back(std::move(task));
  TaskChange();
}

void BaseGui::RemoveInitTask(const Task<>& task) {
  if (std::erase(initTasks_, task)) TaskChange();
}

Task<> BaseGui::OnInitDataStart(Scope& opening) {
  for (auto& task : std::exchange(initTasks_, {})) co_await task;
  OnInitDataEnd();
}

void BaseGui::OnInitDataEnd() {
  busy_.reset();
  if (IsOpened) return;  // it was filled anew where it stands
  arriving_ = false;
  for (BaseGui* other : GuiManager::Instance->GetAllLoadedGui())
    if (other->arriving_) other->busy_.reset();  // their busy sign would lie over this one
  host().Input.Select(nullptr);                  // nobody goes on typing below it
  OnAppearStart();  // still out of sight: a picture of what lies below is without the page
  node().SetLocalPosition({0, 0, 0});
  TweenStart(node(), ShowStyle, true);
}

// One that never came into view has nothing to show on its way out.
void BaseGui::Close() {
  opening_.End();
  busy_.reset();
  leaving_ = true;
  TweenStart(node(), std::exchange(arriving_, false) ? citywalk::ShowStyle::NoEffect : ShowStyle, false);
}

void BaseGui::TweenStart(Node& screen, ::citywalk::ShowStyle style, bool show) {
  endTweenBefore(screen);
  if (style == citywalk::ShowStyle::Random) style = RandomStyle();
  if (style == citywalk::ShowStyle::NoEffect) return NoEffShow(show);
  if (style == citywalk::ShowStyle::PopMiddle) return PopMidShow(screen, show);
  MoveShow(screen, style, show);
}

void BaseGui::PopMidShow(Node& screen, bool show) {
  endTweenBefore(screen);
  if (show) screen.SetScale(0);
  moveTween_ =
      ScaleTo(screen, show ? 1 : 0, show ? 0.45f : 0.35f).SetEase(show ? Ease::OutBack : Ease::InBack);
  moveTween_.OnComplete({this, [this, show] { TweenEnd(show); }});
}

void BaseGui::MoveShow(Node& screen, ::citywalk::ShowStyle style, bool show) {
  endTweenBefore(screen);
  glm::vec3 away = OffsetOf(style, screen.Parent()->Size());
  screen.SetLocalPosition(show ? away : glm::vec3(0));
  moveTween_ = PositionTo(screen, show ? glm::vec3(0) : away, show ? 0.35f : 0.2f);
  moveTween_.OnComplete({this, [this, show] { TweenEnd(show); }});
}

// Without its end step, whichever way it went.
void BaseGui::endTweenBefore(Node& screen) {
  moveTween_.Kill();
  screen.SetScale(1);
}

void BaseGui::TweenEnd(bool show) {
  if (show) {
    IsOpened = true;
    OnAppearEnd();
    OnAppearEndAction(this);
    return;
  }
  OnCloseAction(this);
  node().SetActive(false);
  IsOpened = false;
  OnDisappearEnd();
}

ShowStyle BaseGui::RandomStyle() { return static_cast<citywalk::ShowStyle>(host().Random.Whole(1, 9)); }

void BaseGui::Hide() {
  if (!node().ActiveSelf()) return;
  node().SetActive(false);
  IsHide = true;
}

void BaseGui::Show() {
  if (!std::exchange(IsHide, false)) return;
  node().SetActive(true);
}

void BaseGui::OnDisable() { Utils::ResourcesUnloadUnusedAssets(); }

void BaseGui::OnClick(const std::string& name, Callback<> action, const std::string& sound) {
  Node* control = Get<NodeRef>()->FindLoosely(name);
  if (!control) return LogError("{} has no control {}", node().Name(), name);
  OnTap(*this, *control, std::move(action), sound);
}

Core& BaseGui::CoreMgr() const { return *Core::Instance; }
void BaseGui::SendCommand(const std::string& controller, const std::string& command, const Args& args) {
  CoreMgr().SendCommand(controller, command, args);
}
void BaseGui::PostNotification(const std::string& name, const Args& args) {
  CoreMgr().PostNotification(name, args);
}
void BaseGui::AddObserver(const std::string& name, NotifierParamsObject callback) {
  CoreMgr().AddObserver(name, std::move(callback));
}
void BaseGui::RemoveObserver(const std::string& name, const NotifierParamsObject& callback) {
  if (Core::HasInstance()) CoreMgr().RemoveObserver(name, callback);
}

}  // namespace citywalk
