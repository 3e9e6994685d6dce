#include "app/newcomers/walk/simu_travel_guide.hpp"

#include "app/guide/arrival/arrive_remind_gui.hpp"
#include "app/main/main_footer.hpp"
#include "app/main/main_gui.hpp"
#include "app/map/location/location_manager.hpp"
#include "app/map/screen/map_ctrl.hpp"
#include "app/map/screen/map_root_gui.hpp"
#include "app/newcomers/walk/tutorial.hpp"
#include "app/town/area/map_pos_service.hpp"
#include "app/town/area/public_place_service.hpp"
#include "app/town/guide_ctrl.hpp"
#include "app/town/lines/line_service.hpp"
#include "app/town/records/click_poi_dto.hpp"
#include "framework/device/audio_manager.hpp"
#include "framework/device/mobile_audio_interface.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/settings/setting_service.hpp"
#include "framework/utils/qr_code_helper.hpp"
#include "host/stage/part.hpp"
#include "host/stage/tween.hpp"

namespace citywalk {
HOST_COMPONENT(SimuTravelGuide);

namespace {

constexpr glm::dvec2 kApproach{0, 0.0009};  // the walk begins so far from the first station, 100 m
constexpr const char* kCode = "208516730942";
constexpr float kSteps = 50;

// What the guide tells at a station, if it has a voice
void Say(const LineSite& station) {
  if (!station.trigger_info || station.trigger_info->empty()) return;
  auto& audio = station.trigger_info->front().audio;
  if (!audio.empty()) AudioManager::Instance().MobileAudioInterface->PlayMobileAudio(true, audio, {});
}

}  // namespace

void SimuTravelGuide::InitGuide(const Args&) {
  for (auto& step :
       {startPointView, listGuideView1, listGuideView2, listGuideView3, sitePosGuideView, placePointView,
        treasureView, couponCodeView, collectionPopupView, collectionHintView, completeView})
    OnTap(*this, *step, {this, [this, step] { goOn(step); }});
  OnTap(*this, *openBtn, {this, [this] { goOn(listGuideView1); }});
  OnTap(*this, *jumpBtn, {this, &SimuTravelGuide::CloseGuide}, "exit");
  OnTap(*this, *closeBtn, {this, [this] { closeView->Open(); }});
  closeView->EnsureCloseOnClick = {this, &SimuTravelGuide::CloseGuide};
}

// The map asks again whenever it has loaded something.
void SimuTravelGuide::SetData(const Args& data) {
  GuideViewBase::SetData(data);
  if (travel_.Running()) return;
  for (auto& view : node().Children()) view->SetActive(view.get() == sampleBar);
  jumpBtn->SetActive(!GuideCtrl::Instance->NoviceGuide);
  travel_ = travel(walk_);
}

Task<> SimuTravelGuide::show(Ref<Node> step) {
  step->SetActive(true);
  tapped_.emplace();
  co_await tapped_->Get();
}

void SimuTravelGuide::goOn(Ref<Node> step) {
  step->SetActive(false);
  if (tapped_) std::exchange(tapped_, std::nullopt)->Finish();
}

Task<> SimuTravelGuide::travel(Scope& walk) {
  MapService& map = *MapService::Instance;
  Core& core = *Core::Instance;
  co_await Until([&map] { return !map.LineSiteDtos().empty(); });
  core.PostNotification(NotificationName::ScaleMapToAMin);
  co_await show(startPointView);

  SiteList stations = map.LineSiteDtos();
  SharedSite first = stations.front();
  core.PostNotification(
      NotificationName::ClickPoi,
      {ClickPoiDto{.itemType = PointType::Site, .itemId = first->tourism_site_id, .siteOpenPop = false}});
  co_await showLine();

  here_ = TwoNumbers(first->pos_in_unity_map).value_or(here_) - kApproach;
  co_await walkTo(first->pos_in_unity_map);
  co_await arrive(PopupType::SitePoint, first->tourism_site_id, sitePosGuideView);
  // A town may have nobody on its line and nothing hidden.
  if (!map.ExpertDtos.empty()) {
    SharedExpert expert = map.ExpertDtos.front();
    co_await walkTo(expert->pos_in_unity_map);
    co_await arrive(PopupType::ExpertPoint, expert->id, placePointView);
  }
  if (!map.ExploreDtos().empty()) {
    SharedExplore treasure = map.ExploreDtos().front();
    co_await walkTo(treasure->pos_in_unity_map);
    co_await show(treasureView);
    co_await search(treasure->id);
  }

  auto services = co_await PublicPlaceService::Instance->GetPublicPlacesByType(PublicPlaceType::Service);
  if (!services.empty()) co_await walkTo(services.front()->pos_in_unity_map);
  codeImage->overridePicture = QrCodeHelper::GenerateQRCode(kCode, 349, 349);
  codeText->SetText(kCode);
  bgMask->SetActive(true);
  co_await show(couponCodeView);
  bgMask->SetActive(false);

  SharedSite next = stations[stations.size() / 2], last = stations.back();
  co_await walkTo(next->pos_in_unity_map);
  Say(*next);
  co_await show(collectionPopupView);
  co_await walkTo(last->pos_in_unity_map);
  Say(*last);
  co_await show(collectionHintView);
  SettingService::Instance->SetGuideComplete(GuideType::SimulationTravel);
  co_await show(completeView);
  CloseGuide();
}

Task<> SimuTravelGuide::showLine() {
  if (auto& line = LineService::Instance->MapLine()) routeName->SetText(line->name);
  routeStations->Fill(MapService::Instance->LineSiteDtos(), [](const SharedSite& site, Node& row) {
    Part<Label>(row, "Order/Number").SetText(std::to_string(site->orderTitle));
    Part<Label>(row, "Name").SetText(site->name);
    Part<Label>(row, "Intro").SetText(site->intro);
  });
  auto turnTo = [this](bool stations) {
    routeImage1->SetActive(!stations);
    routeImage2->SetActive(stations);
  };
  turnTo(false);
  for (auto& view : {bgMask, routeList}) view->SetActive(true);
  co_await slideListTo(600);
  co_await show(listGuideView1);
  turnTo(true);
  co_await show(listGuideView2);
  co_await slideListTo(995);
  co_await show(listGuideView3);
  co_await slideListTo(0);
  for (auto& view : {bgMask, routeList}) view->SetActive(false);
}

Task<> SimuTravelGuide::slideListTo(float height) {
  co_await AnchorYTo(*routeList, height, 0.35f).SetEase(Ease::OutCubic).Ended();
}

Task<> SimuTravelGuide::arrive(PopupType kind, int id, Ref<Node> step) {
  co_await GuiManager::Instance->OpenAsync<ArriveRemindGui>({kind, id});
  node().Parent()->SetLast();
  co_await show(step);
  leaveStation();
}

// The visitor looks for a figure themselves. However that ends, the walk goes on when the map is back.
Task<> SimuTravelGuide::search(int exploration) {
  GuideCtrl::Show(GuideType::Experience, {exploration});
  co_await Seconds(3);
  for (int quiet = 0; quiet < 60; ++quiet) {
    co_await NextFrame();
    auto* front = GuiManager::Instance->Front(true);
    if (front && front != MainGui::Instance) quiet = 0;
  }
  GuideCtrl::Show(GuideType::SimulationTravel);
}

float SimuTravelGuide::Angle(glm::dvec2 from, glm::dvec2 to) {
  glm::dvec2 way = to - from;
  return static_cast<float>(glm::degrees(std::acos(std::clamp(way.y / glm::length(way), -1.0, 1.0))));
}

Task<> SimuTravelGuide::walkTo(std::string position) {
  glm::dvec2 from = here_, place = TwoNumbers(position).value_or(from);
  if (glm::length(place - from) < 1e-9) co_return;
  winPointView->SetActive(true);
  Core::Instance->PostNotification(NotificationName::SetUserPosPrientation, {Angle(from, place)});
  MapCtrl::Instance->FollowUserLocation = true;
  AudioManager::Instance().PlayAudio("footstep");
  for (int step = 1; step <= kSteps; ++step) {
    here_ = from + (place - from) * (step / double(kSteps));
    LocationManager::Instance().SetUserMapPosition(here_.x, here_.y, step == kSteps);
    co_await Seconds(0.04);
  }
  MapCtrl::Instance->FollowUserLocation = false;
  winPointView->SetActive(false);
}

// Its page leaves the footer hidden, since the map isn't covered during the walk.
void SimuTravelGuide::leaveStation() {
  GuiManager::Instance->Close<ArriveRemindGui>();
  if (MainFooter::Instance) MainFooter::Instance->node().SetActive(true);
}

void SimuTravelGuide::CloseGuide() {
  tapped_.reset();
  leaveStation();
  GuideViewBase::CloseGuide();
  if (MapCtrl::Instance) MapCtrl::Instance->FollowUserLocation = false;
  walk_.End();
  Tutorial::End();
}

}  // namespace citywalk
