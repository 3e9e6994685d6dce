#include "app/lines/authoring/map_line_ctr.hpp"

#include "app/lines/authoring/map_line_site.hpp"
#include "app/map/route/map_round.hpp"
#include "app/map/screen/map_root_gui.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "host/input/input.hpp"

namespace citywalk {
HOST_COMPONENT(MapLineCtr);

namespace {

constexpr double kHoldSeconds = 0.7;

void Command(const char* command) { Core::Instance->SendCommand(CtrlName::AssetDownLoadCtrl, command); }

}  // namespace

// The start

void MapLineCtr::Loaded() {
  BaseComponent::Loaded();
  start();
}

Task<> MapLineCtr::start() {
  MapLineData().CurModeType = MapLineDataService::Normal;
  GuiManager::Instance->InitBelongLayerTransforms();
  Command(CmdName::InitAssetBundle);
  co_await GuiManager::Instance->CreateUINode("MapRootGui", map);
  if (!MapRootGui::Instance || !co_await MapLineData().LoadCityData()) {
    loading->GetBelow<Label>().front()->SetText("城市、景区或已存的路线读不出来");
    co_return;
  }
  MapRootGui& screen = *MapRootGui::Instance;
  screen.ForEditor = {this, &MapLineCtr::RefreshLine};
  siteTemplate->node().SetParent(*screen.mapContent);
  recorder->node().SetParent(*screen.mapContent);
  recorder->Places = {&siteTemplate->node()};
  ShowArea();
  view->Refresh();
  loading->SetActive(false);
  ready_ = true;
}

void MapLineCtr::ShowArea() {
  PosPanel->SetActive(false);
  Command(CmdName::DownloadArea);
}

// What is drawn

bool MapLineCtr::Drawing() const { return MapLineData().CurModeType == MapLineDataService::DrawLine; }

// The map may still be on its way.
void MapLineCtr::drawSites() {
  if (!MapRound::Instance || !MapRound::Instance->IsLoaded || !std::exchange(stale_, false)) return;
  siteTemplate->Fill(MapLineData().CurLineSites(), &MapLineSite::Show);
  drawLine();
}

void MapLineCtr::drawLine() { MapRound::Instance->DrawRouteLine(MapLineData().Map_gps(), 0, 1); }

void MapLineCtr::SwitchLine() {
  Node& line = MapRound::Instance->node();
  line.SetActive(!line.ActiveSelf());
}

void MapLineCtr::StartRecording() {
  recorder->SetWork(true);
  view->Recording();
}

void MapLineCtr::OnPointerDown(const PointerEvent& event) {
  bool on_map = event.PressNode && event.PressNode->IsBelow(*map);
  if (!on_map) return;
  PosPanel->SetActive(false);
  if (event.Button == PointerButton::Right) recorder->AddPos();
}

void MapLineCtr::SetSiteActive(bool isShow) { siteTemplate->node().SetActive(isShow); }

// Stations

void MapLineCtr::ShowPosition(const SharedSite& site) {
  PosPanel->SetActive(true);
  PosPanelTitleText->SetText(fmt::format("节点{}的经纬度:", site->tourism_site_id));
  PosInput->SetText(site->pos_in_unity_map);
}

void MapLineCtr::MoveSite(int siteId, glm::vec2 pixel) {
  MapLineData().MoveSite(siteId, pixel);
  ShowPosition(MapLineData().CurLineSites()[siteId]);
  drawLine();
}

void MapLineCtr::DeleteSite(int siteId) {
  if (!Drawing()) return;
  MapLineData().DeleteSiteData(siteId);
  PosPanel->SetActive(false);
  RefreshLine();
}

void MapLineCtr::OnUpdate() {
  if (!ready_) return;
  drawSites();
  Input& input = host().Input;
  if (!input.Selected()) input.Select(&node());  // or no key would come here
  dragObj->SetActive(Drawing() && !input.Held());
  dragObj->SetAnchoredPosition(LocalPoint(*dragObj->Parent(), input.Position()));
  if (Drawing()) holdToAdd();
}

void MapLineCtr::holdToAdd() {
  Input& input = host().Input;
  if (input.WentDown()) {
    auto* pressed = input.PressNode();
    if (pressed && pressed->IsBelow(*map) && !pressed->GetInParents<MapPin>()) held_ = 0;
  }
  bool moved = glm::distance(input.Position(), input.PressPosition()) > Input::kDragStart;
  if (!input.Held() || moved) held_.reset();
  if (!held_ || (*held_ += host().Clock.Step()) <= kHoldSeconds) return;
  held_.reset();
  MapLineData().AddSiteData(MapPin::At(*siteTemplate->node().Parent(), input.Position()));
  RefreshLine();
}

// Keys

bool MapLineCtr::OnKey(const KeyEvent& event) {
  if (!ready_) return false;
  switch (static_cast<char32_t>(event.Key)) {
    case 'a':
      changeMode();
      return true;
    case 's':
      save();
      return true;
    case 'w':
      SwitchLine();
      return true;
    case 'q':
      askToForgetAll();
      return true;
    case 'd':
      if (Drawing()) SetSiteActive(!siteTemplate->node().ActiveSelf());
      if (recorder->Works()) {
        recorder->Record();
        TipManager::Tell("路径已记录", 1);
      }
      return true;
    case 'f':
      recorder->SwitchPlaces();
      return true;
    default:
      return false;
  }
}

void MapLineCtr::changeMode() {
  if (recorder->Works()) {
    recorder->SetWork(false);
    return view->ExitEditor();
  }
  MapLineData().CurModeType = Drawing() ? MapLineDataService::Normal : MapLineDataService::DrawLine;
  Drawing() ? view->Editor() : view->ExitEditor();
}

void MapLineCtr::save() {
  if (MapLineData().SaveData()) return TipManager::Tell("路线已保存到桌面", 1);
  TipManager::Tell("桌面上的文件写不了，路线只存在本机");
}

void MapLineCtr::askToForgetAll() {
  TipManager::Instance->ShowNewPop1({.message = "登录、设置和所有画好的路线都会清空",
                                     .title = "清空本机数据？",
                                     .okAction = {this, [] { host().Preferences().Clear(); }}});
}

}  // namespace citywalk
