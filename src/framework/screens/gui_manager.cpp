#include "framework/screens/gui_manager.hpp"

#include <ranges>

#include "assets/resource_service.hpp"
#include "framework/developer/debugger.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "host/input/input.hpp"
#include "host/stage/node_copy.hpp"

namespace citywalk {
HOST_COMPONENT(GuiManager);

namespace {

// One name in the list of screens that are loading.
class Loading {
 public:
  Loading(std::vector<std::string>& names, std::string name) : names_(names), name_(std::move(name)) {
    names_.push_back(name_);
  }
  Loading(const Loading&) = delete;
  ~Loading() { std::erase(names_, name_); }

 private:
  std::vector<std::string>& names_;
  std::string name_;
};

// Nothing can be touched while a layout loads.
class TouchMask {
 public:
  TouchMask() : mask_(TipManager::Instance ? TipManager::Instance->UIMaskGo : Ref<Node>()) { show(true); }
  TouchMask(const TouchMask&) = delete;
  ~TouchMask() { show(false); }

 private:
  void show(bool shown) {
    if (mask_) mask_->SetActive(shown);
  }
  Ref<Node> mask_;
};

}  // namespace

void GuiManager::OnCreate() { Instance = this; }

void GuiManager::OnStart() {
  Core::Instance->AddObserver(NotificationName::Logout, {this, &GuiManager::onLogout});
}

Task<Ref<BaseGui>> GuiManager::OpenAsync(std::string name, Args args) {
  return load(std::move(name), std::move(args), true);
}
Task<Ref<BaseGui>> GuiManager::OpenAsyncNoOpen(std::string name, Args args) {
  return load(std::move(name), std::move(args), false);
}

Task<Ref<BaseGui>> GuiManager::load(std::string name, Args args, bool open) {
  if (std::ranges::find(loadingdGui_, name) != loadingdGui_.end()) co_return nullptr;
  Loading loading(loadingdGui_, name);
  if (open && Core::ReDebugCreate) Debugger::Log("{}", name);

  Ref<BaseGui> screen = GetGui(name);
  if (!screen) {
    Ref<Node> made;
    {
      std::optional<TouchMask> mask;
      if (open) mask.emplace();
      made = co_await ResourceService::Instance->LoadGuiAsync(name);
    }
    screen = made ? made->Get<BaseGui>() : nullptr;
    if (!screen) {
      Debugger::LogError("{} can't be opened: its layout is missing or has no screen", name);
      if (made) made->Destroy();
      if (open) TipManager::Tell("页面加载失败，请稍后再试");
      co_return nullptr;
    }
    made->SetName(name);
    loadedGui_[name] = screen;
    if (Node* layer = belongLayerTransforms[screen->BelongLayer]; open && layer) made->SetParent(*layer);
    screen->Init();
  }
  prepare(*screen, std::move(args));
  if (open) screen->Open();
  co_return screen;
}

void GuiManager::prepare(BaseGui& screen, Args args) {
  GuiStack = UpdateStack(std::move(GuiStack), screen);
  screen.OnAppearEndAction = {};
  screen.SetArgsStart(std::move(args));
  screen.SetArgs();
}

Task<bool> GuiManager::Shown(Ref<BaseGui> screen) {
  co_await Until([screen] { return !screen || !screen->node().ActiveSelf() || screen->IsOpened; });
  co_return screen && screen->IsOpened;
}

void GuiManager::Close(BaseGui* screen) {
  if (!screen) return;
  if (screen->node().ActiveSelf()) screen->IsOpened = true;
  if (!screen->IsOpened) return;
  screen->OnDisappearStart();
  screen->Close();
}

BaseGui* GuiManager::GetGui(const std::string& name) const {
  auto found = loadedGui_.find(name);
  return found == loadedGui_.end() ? nullptr : found->second.Get();
}

bool GuiManager::GetGuiOpen(const std::string& name) const {
  BaseGui* screen = GetGui(name);
  return screen && screen->IsOpened;
}

std::vector<BaseGui*> GuiManager::GetAllLoadedGui() const {
  std::vector<BaseGui*> screens;
  for (auto& [name, screen] : loadedGui_)
    if (screen) screens.push_back(screen);
  return screens;
}

void GuiManager::Refresh(BaseGui* screen) {
  if (screen && screen->IsOpened) screen->Refresh();
}

void GuiManager::RefreshOpenGui() {
  for (BaseGui* screen : GetAllLoadedGui()) Refresh(screen);
}

void GuiManager::ReleaseGui(BaseGui* screen) {
  if (!screen) return;
  GuiStack = UpdateStack(std::move(GuiStack), *screen);
  loadedGui_.erase(screen->node().Name());
  screen->Cleanup();
  screen->node().Destroy();
}

// The youngest first.
void GuiManager::releaseAll(std::vector<BaseGui*> screens) {
  for (BaseGui* screen : screens | std::views::reverse) {
    loadedGui_.erase(screen->node().Name());
    screen->Close();
    screen->Cleanup();
    screen->node().Destroy();
  }
}

void GuiManager::ReleaseAllGui() { ReleaseAllGuiExcept(nullptr); }

void GuiManager::ReleaseAllGuiExcept(BaseGui* keep) {
  auto screens = GetAllLoadedGui();
  std::erase(screens, keep);
  releaseAll(screens);
  loadedGui_.clear();
  GuiStack.clear();
  if (!keep) return;
  GuiStack = {keep};
  loadedGui_[keep->node().Name()] = keep;
}

void GuiManager::onLogout() {
  auto screens = GetAllLoadedGui();
  std::erase_if(screens, [](BaseGui* screen) { return !screen->IsReleaseWhenLogout; });
  releaseAll(screens);
}

GuiManager::Stack GuiManager::UpdateStack(Stack stack, const BaseGui& screen) {
  stack = DelNullStack(std::move(stack));
  std::erase_if(stack, [&](auto& each) { return each->node().Name() == screen.node().Name(); });
  return stack;
}

GuiManager::Stack GuiManager::DelNullStack(Stack stack) {
  std::erase_if(stack, [](auto& each) { return !each; });
  return stack;
}

void GuiManager::OnUpdate() {
  if (host().Input.BackWentDown() && !GetGuiOpen("ChangeCityGui")) CloseScreen();
}

void GuiManager::CloseScreen() {
  GuiStack = DelNullStack(std::move(GuiStack));
  if (GuiStack.empty()) return;
  if (TipManager::Instance && TipManager::Instance->IsNewPopFront())
    return TipManager::Instance->CloseNewPop();
  BaseGui* top = GuiStack.back();
  if (!top->IsBase) {
    GuiStack.pop_back();
    return Close(top);
  }
  AppQuit(secondPress_() ? 2 : 1);
}

void GuiManager::AppQuit(int presses) {
  if (presses == 2) return host().Quit();
  TipManager::Tell("再按一次退出程序", 2);
}

Task<Ref<Node>> GuiManager::CreateUINode(std::string name, Ref<Node> parent, bool first) {
  if (Core::ReDebugCreate) Debugger::Log("{}", name);
  if (!uiTemplates_.contains(name)) {
    auto loaded = co_await ResourceService::Instance->LoadTemplateAsync(name);
    if (!loaded) co_return nullptr;
    uiTemplates_.try_emplace(name, loaded);
  }
  if (!parent) co_return nullptr;  // gone meanwhile
  Node& made = parent->Add(Copy(*uiTemplates_[name]));
  if (first) made.SetFirst();
  co_return made;
}

void GuiManager::InitBelongLayerTransforms() {
  Node* root = host().Find("_MainRoot/Canvas/UIRoot");
  if (!root) return Debugger::LogError("the main scene has no _MainRoot/Canvas/UIRoot");
  belongLayerTransforms = {{UILayer::MainUI, root->Find("Main")},
                           {UILayer::BasicUI, root->Find("Normal")},
                           {UILayer::OverlayUI, root->Find("Overlay")},
                           {UILayer::PanelUpper, root->Find("PanelUpper")}};
  UIBGBack_ = root->Find("UIBgBack");
}

void GuiManager::SetUIBGBackActive(bool active) {
  if (UIBGBack_) UIBGBack_->SetActive(active);
}

void GuiManager::DestroyUIBGBack() {
  if (UIBGBack_) UIBGBack_->Destroy();
  UIBGBack_ = nullptr;
}

void GuiManager::UIBGBackFadeDown(bool isactive, bool activeBG) {
  SetUIBGBackActive(isactive);
  if (UIBGBackBg2_) UIBGBackBg2_->SetActive(activeBG);
}

}  // namespace citywalk
