#pragma once
#include "app/main/toggle_button.hpp"

namespace citywalk {

// The bar at the bottom of the main screen. Its tabs switch between the map, the visitor's own page, the home
// of tours and the home page. Pages are made at their first use and kept.
//
// Who knows only the bus posts "OpenMainFooterPanel" with a FooterPanelType, and true to open it anew.
class MainFooter : public BaseComponent {
 public:
  inline static Ref<MainFooter> Instance;
  inline static FooterPanelType CurrentPanel = FooterPanelType::Main;

  void OpenPanelByType(FooterPanelType type);  // as a tap on the first tab of this type
  static void LeadTo(FooterPanelType tab);     // from whatever lies over it
  static void LeadToLines();                   // the same to the lines that can be walked
  ToggleButton* GetFooters(FooterPanelType type) const;
  std::string SetCityName();  // shows the current city; empty without one
  void RouteList_OnClick(Node*);

  // The home page, between the top of the screen and the tabs
  void OpenWebView();
  void CloseWebView();

  void Loaded() override;
  void Cleanup() override;

 private:
  void InitUI();
  Task<> showCity();
  void PanelBtn_Onclick(Node* tapped);
  void openMainFooterPanel(const Args& args);
  void closeMainFooterPanel();

  // A switch to a tab. With ReUISmooth it is spread over more frames and has no home page.
  void start(ToggleButton& tab);
  Task<> OpenPanel(Ref<ToggleButton> tab);
  Task<bool> openPage(Ref<ToggleButton> tab);
  Task<> showMap();
  Task<> chooseScenic();
  void showMapAndButtons();
  void finish(ToggleButton& tab);
  void showTours();
  void turnOn(ToggleButton& tab);

  std::vector<Ref<ToggleButton>> _footerBtns;
  Ref<Node> panelBg, btns;
  Ref<Label> scenicLable;
  FIELDS(MainFooter, BaseComponent, _footerBtns, panelBg, btns, scenicLable)
  Ref<ToggleButton> curChooseBtn_;
  Task<> switching_;  // taps are ignored meanwhile
};

}  // namespace citywalk
