#pragma once
#include "framework/kernel/second_press.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/base/ordered_map.hpp"

namespace citywalk {

// Owns every screen: loads it by name when first opened, places it on its layer, opens, closes and releases
// it, answers the back key, and makes copies of smaller layout templates.
//
//   GuiManager::Instance->Open<ChangeCityGui>({cityCode});
class GuiManager : public Component {
 public:
  inline static Ref<GuiManager> Instance;

  // Open. A screen that is loading already gives none, and so does a tap while another tap's screen comes.
  Task<Ref<BaseGui>> OpenAsync(std::string name, Args args = {});
  Task<Ref<BaseGui>> OpenAsyncNoOpen(std::string name, Args args = {});  // loads and prepares it only
  void Open(const std::string& name, Args args = {}) { OpenAsync(name, std::move(args)); }
  template <class T>
  void Open(Args args = {}) {
    OpenAsync(NameOf<T>(), std::move(args));
  }
  template <class T>
  Task<Ref<T>> OpenAsync(Args args = {}) {
    Ref<BaseGui> screen = co_await OpenAsync(NameOf<T>(), std::move(args));
    co_return dynamic_cast<T*>(screen.Get());
  }

  // Waits until an opened screen is in view; false when it closed instead, because its data can't be had.
  static Task<bool> Shown(Ref<BaseGui> screen);

  // Close: the screen stays loaded for its next opening
  void Close(BaseGui* screen);
  void Close(const std::string& name) { Close(GetGui(name)); }
  template <class T>
  void Close() {
    Close(NameOf<T>());
  }
  void ClosePages();  // all that lie over the main screen and its tabs

  // Ask
  BaseGui* GetGui(const std::string& name) const;
  template <class T>
  T* GetGui() const {
    return dynamic_cast<T*>(GetGui(NameOf<T>()));
  }
  bool GetGuiOpen(const std::string& name) const;
  bool IsAnyOpen(std::initializer_list<const char*> names) const;
  BaseGui* Front(bool arriving_too = false) const;  // the screen that lies over all others
  std::vector<BaseGui*> GetAllLoadedGui() const;
  // All over the main screen and its tabs, hidden ones and those to come too
  std::vector<BaseGui*> Pages() const;
  void Refresh(BaseGui* screen);
  void Refresh(const std::string& name) { Refresh(GetGui(name)); }
  void RefreshOpenGui();
  void GoWithout(double asked);  // tells them of a request that is given up

  // Release: the screen is gone and will be loaded anew
  void ReleaseGui(BaseGui* screen);
  void ReleaseGui(const std::string& name) { ReleaseGui(GetGui(name)); }
  void ReleaseAllGui();
  void ReleaseAllGuiExcept(BaseGui* keep);

  // Layout templates
  Task<Ref<Node>> CreateUINode(std::string name, Ref<Node> parent, bool first = false);
  template <class T>
  Task<Ref<T>> CreateUINode(Ref<Node> parent, bool first = false, bool active = true) {
    Ref<Node> made = co_await CreateUINode(NameOf<T>(), parent, first);
    if (!made) co_return nullptr;
    made->SetActive(active);
    co_return made->Get<T>();
  }
  void RemoveTemplate(const std::string& name) { uiTemplates_.erase(name); }

  // The main scene's layers and the background behind the screens
  void InitBelongLayerTransforms();
  std::map<UILayer, Ref<Node>> belongLayerTransforms;
  void SetUIBGBackActive(bool active);
  void DestroyUIBGBack();
  void UIBGBackFadeDown(bool isactive, bool activeBG);

  // One press of the back key: cancels a popup, else does what the front screen's way back does, and leaves
  // the app from a base screen
  void CloseScreen();
  void AppQuit(int presses);

  void OnCreate() override;
  void OnStart() override;
  void OnUpdate() override;

  template <class T>
  static std::string NameOf() {
    return ComponentType::Of(typeid(T)).Name;
  }

 private:
  Task<Ref<BaseGui>> load(std::string name, Args args, bool open);
  Task<Ref<BaseGui>> make(std::string name, bool open);
  bool prepare(BaseGui& screen, Args args);
  Task<> holdTaps(Ref<BaseGui> screen);
  void releaseAll(std::vector<BaseGui*> loaded);
  void onLogout();
  void fillAgain();

  OrderedMap<std::string, Ref<BaseGui>> loadedGui_;
  std::vector<std::string> loadingdGui_;
  std::map<std::string, std::shared_ptr<Node>> uiTemplates_;
  Ref<Node> UIBGBack_, UIBGBackBg2_;
  Task<> tapped_;  // while a screen that a tap opened is on its way
  SecondPress secondPress_;
};

}  // namespace citywalk
