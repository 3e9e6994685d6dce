#include "app/map/screen/map_root_gui.hpp"

#include "app/lines/service/line_service.hpp"
#include "app/map/levels/map_info_service.hpp"
#include "app/map/location/location_manager.hpp"
#include "framework/feedback/http_busyness.hpp"
#include "framework/kernel/area.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/kernel/event_records.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "host/stage/node_copy.hpp"
#include "host/text/label.hpp"
#include "net/ask_list.hpp"

namespace citywalk {
HOST_COMPONENT(MapRootGui);

namespace {

// The area's download raised it for the map; it is lowered whatever becomes of that.
struct MapBusy {
  ~MapBusy() { HttpBusyness::GetInstance().BusynessCountDescending({0, BusyType::Map}); }
};

MapPosService& projection() { return MapPosService::Instance(); }

std::string BundleOf(const CityScenicsDto& scenic) {
  if (scenic.map_status != 1) return fmt::format("area_{}", scenic.id);
  int order = scenic.floor_order ? scenic.floor_order : scenic.default_floor_id;
  std::string floor = fmt::format("{}{}", order < 0 ? 'b' : 'f', std::abs(order));
  return fmt::format("{0}/{1}/area_{0}_{1}", scenic.id, floor);
}

}  // namespace

void MapRootGui::OnCreate() {
  Instance = this;
  mapPointScale = Get<MapPointScale>();
}

void MapRootGui::Loaded() {
  BaseComponent::Loaded();
  emptyMap->SetActive(!area().Current());
  mapScrollRect->onValueChanged.Add(this, [this](glm::vec2) { refresh(); });
  pinches->onScaleChange.Add(this, &MapRootGui::pinch);
  pinches->OnPinchEnd = {this, [this] { mapScrollRect->SetEnabled(true); }};
  EventTriggerListener::Get(*retryBtn).OnClick.Add(this, [](Node*) {
    Core::Instance->PostNotification(NotificationName::OpenMainFooterPanel, {FooterPanelType::Main, true});
  });
  auto& location = host().Device.Location;
  location.onFix.Add(this, [this](const LocationSensor::Fix&) { showUser(); });
  location.onHeading.Add(this, &MapRootGui::turnUser);
  Core::Instance->AddObserver(NotificationName::InitMap, {this, &MapRootGui::initMap});
  Core::Instance->AddObserver(NotificationName::MapUpdateItemsComplete,
                              {this, [](const Args&) { MapBusy(); }});
  Core::Instance->AddObserver(NotificationName::ClickMainpageBtnEvent, {this, &MapRootGui::answerButton});
}

void MapRootGui::Cleanup() {
  BaseComponent::Cleanup();
  if (Core::HasInstance())
    Core::Instance->RemoveObserver(NotificationName::InitMap, {this, &MapRootGui::initMap});
}

// A window that grows leaves no empty bands around the map.
void MapRootGui::OnUpdate() {
  glm::vec2 view = mapScrollRect->node().Size();
  if (std::exchange(view_, view) != view) zoom(mapPointScale->curScale, {0, 0});
}

void MapRootGui::initMap(const Args&) {
  map_.Stop();
  map_ = fill();
}

Task<> MapRootGui::fill() {
  MapBusy busy;
  auto scenic = area().Current();
  LineService::Instance->floor_id = scenic && scenic->map_status == 1 ? scenic->floor_order : 0;
  auto levels = co_await MapInfoService::Instance->GetMapInfos();
  // Without an answer the visitor keeps the map that is there.
  std::string wanted = area().Current() ? BundleOf(*area().Current()) : "";
  bool there = std::exchange(shown_, wanted) == wanted && !levels_.empty();
  if (levels || !there) showLevels(levels ? *levels : std::vector<std::shared_ptr<MapDto>>());
  refresh();
  Core::Instance->SendCommandIfThere(CtrlName::MapCtrl, CmdName::UpdateItems, {true});
  findUser();
}

// Levels

void MapRootGui::showLevels(const std::vector<std::shared_ptr<MapDto>>& levels) {
  auto scenic = area().Current();
  int before = levels_.empty() ? 0 : levels_.front().id;
  levels_.clear();
  for (auto& level : levels)
    if (scenic) levels_.push_back(*level);
  if (levels_.size() > mapGrounds.size()) levels_ = {levels_.front(), levels_.back()};
  emptyMap->SetActive(levels_.empty());
  mapContent->SetActive(!levels_.empty());
  MapService::Instance->SetMapDtos(levels);
  for (size_t i = 0; i < levels_.size(); ++i) mapGrounds[i]->SetData(levels_[i], BundleOf(*scenic));
  if (levels_.empty()) return;
  mapPointScale->MaxScale = levels_.back().end_proportion;
  if (levels_.front().id != before) center({0, 0});  // else the visitor comes back to what they looked at
}

void MapRootGui::pinch(const PinchEvent& event) {
  mapScrollRect->SetEnabled(false);  // until the fingers go: one of them would drag, too
  float distance = glm::distance(event.Fingers[0], event.Fingers[1]);
  float before = distance - event.deltaPinch;
  bool wheel = distance == 0;
  if (!wheel && before < 1) return;
  zoom(mapPointScale->curScale * (wheel ? std::exp2(event.deltaPinch / 300) : distance / before),
       LocalPoint(mapScrollRect->node(), (event.Fingers[0] + event.Fingers[1]) * 0.5f));
}

void MapRootGui::OnMapScaleChange(float scale) { zoom(scale, {0, 0}); }

void MapRootGui::MoveTo(glm::vec2 pixel, float zoom, Callback<> there) {
  OnMapScaleChange(zoom);
  center(pixel);
  there();
}

void MapRootGui::zoom(float zoom, glm::vec2 around) {
  if (levels_.empty()) return;
  glm::vec2 pixel = (around - mapContent->AnchoredPosition()) / contentScale();
  glm::vec2 picture{levels_.front().pixel_width, levels_.front().pixel_height},
      view = mapScrollRect->node().Size();
  float smallest = std::max(view.x / picture.x, view.y / picture.y) * levels_.front().proportion;
  mapPointScale->curScale = std::clamp(zoom, smallest, std::max(smallest, mapPointScale->MaxScale));
  float scale = contentScale();
  mapContent->SetSize(picture * scale);
  glm::vec2 room = glm::max((picture * scale - view) * 0.5f, glm::vec2(0));
  mapContent->SetAnchoredPosition(glm::clamp(around - pixel * scale, -room, room));
  refresh();
}

void MapRootGui::center(glm::vec2 pixel) {
  if (levels_.empty()) return;
  mapScrollRect->StopMovement();
  mapContent->SetAnchoredPosition(-pixel * contentScale());
  zoom(mapPointScale->curScale, {0, 0});
}

// Everything follows the zoom and the view: the level, its tiles and the markers.
void MapRootGui::refresh() {
  if (levels_.empty()) return;
  float zoom = mapPointScale->curScale;
  size_t shown = levels_.size() > 1 && zoom >= levels_.front().end_proportion ? 1 : 0;
  glm::vec2 view = mapScrollRect->node().Size() * 1.2f;  // with a margin, so that tiles come in time
  for (size_t i = 0; i < mapGrounds.size(); ++i) {
    auto& ground = *mapGrounds[i];
    ground.node().Parent()->SetActive(i == shown);
    if (i != shown) {
      ground.UnLoadAsset();
      continue;
    }
    float scale = zoom / levels_[i].proportion;
    ground.node().Parent()->SetScale(scale);
    ground.RefleshTexture({(-mapContent->AnchoredPosition() - view * 0.5f) / scale, view / scale});
  }
  float scale = contentScale();
  if (auto& user = MapService::Instance->UserMapPos) userLocation->SetAnchoredPosition(*user * scale);
}

void MapRootGui::DestroyBubble() {
  for (auto& bubble : std::exchange(bubbleObjList, {}))
    if (bubble) bubble->Destroy();
}

// The visitor

Task<> MapRootGui::findUser() {
  auto& device = host().Device;
  if (device.Permissions.Granted(Permission::Location) ||
      co_await device.Permissions.Ask(Permission::Location))
    device.Location.Start();
  showUser();
}

void MapRootGui::showUser() {
  userLocation->SetActive(MapService::Instance->IsUserPosInArea());
  refresh();
}

void MapRootGui::turnUser(double heading) { userHeading->SetRotation(static_cast<float>(-heading)); }

void MapRootGui::answerButton(const Args& args) {
  auto& user = MapService::Instance->UserMapPos;
  auto button = args.Get<MainBtnType>(0);
  if (button == MainBtnType::ClickLocalize && user) center(*user);
  if (button == MainBtnType::ClickVirtualLoc && projection().Known(0)) {
    glm::vec2 here =
        projection().GetLatitudeAndLongitude(0, -mapContent->AnchoredPosition() / contentScale());
    LocationManager::Instance().SetUserMapPosition(here.x, here.y, true);
    showUser();
  }
}

}  // namespace citywalk
