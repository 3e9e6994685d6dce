#include "app/ar/scene/explore_role_item_gui.hpp"

#include "app/ar/camera/camera_picture.hpp"
#include "app/map/levels/map_pos_service.hpp"
#include "app/map/location/map_service.hpp"
#include "framework/device/audio_manager.hpp"
#include "framework/text/comma_list.hpp"
#include "host/data/json.hpp"
#include "host/device/device.hpp"
#include "host/host.hpp"
#include "host/stage/tween.hpp"
#include "host/tasks/waits.hpp"

namespace citywalk {
HOST_COMPONENT(ExploreRoleItemGui);

namespace {

constexpr float kHand = 5.5f;  // units ahead of the eye
constexpr float kFocus = CameraPicture::kFocus;

glm::vec3 InHand(glm::vec2 at) { return {at * (kHand / kFocus), kHand}; }

void Play(const char* sound) { AudioManager::Instance().PlayAudio(sound); }

struct DataParam {
  std::string Ar;  // "longitude,latitude" of the figure
  float Height = 0;
};
BOOST_DESCRIBE_STRUCT(DataParam, (), (Ar, Height))

}  // namespace

glm::vec3 FigurePlace(const std::string& data_param, double longitude, double latitude, double heading) {
  constexpr glm::vec3 kAhead{0, 1, 14};
  constexpr double kUnits = 440'000, kNear = 3e-5, kFar = 5e-5;  // in degrees
  auto data = data_param.empty() ? std::nullopt : FromJson<DataParam>(data_param);
  auto there = data ? TwoNumbers(data->Ar) : std::nullopt;
  if (!there) return kAhead;
  glm::dvec2 way = *there - glm::dvec2(longitude, latitude);
  double length = glm::length(way);
  if (length < 1e-9) return kAhead;
  way *= std::clamp(length, kNear, kFar) / length * kUnits;
  double north = glm::radians(heading), sine = std::sin(north), cosine = std::cos(north);
  return {way.x * cosine - way.y * sine, data->Height * 1e-5 * kUnits, way.x * sine + way.y * cosine};
}

void ExploreRoleItemGui::OnCreate() {
  hand->OnDragStart.Add(this, &ExploreRoleItemGui::pressed);
  hand->OnDragEnd.Add(this, &ExploreRoleItemGui::released);
}

void ExploreRoleItemGui::StartInit(const UpdateExploreEvent& run, Scope& opening) {
  const ExploreDto& point = *run.Explore;
  run_.End();
  ball_.reset();
  won_ = false;
  auto& map = *MapService::Instance;
  place_ = FigurePlace(run.Experience ? "" : point.data_param, map.CurLn, map.CurLa,
                       host().Device.Location.Heading());
  bool card = point.figure && !point.figure->name.empty();
  roleNameText->SetText(card ? point.figure->name : point.name);
  roleName->SetActive(false);
  Texture2DCacheTools::CleanTexture(cachedTextures_);
  Texture2DCacheTools::DrawImage(opening, point.figure ? point.figure->image_name : point.icon_name,
                                 roleImage, cachedTextures_, 480);
  for (auto& part : {figure, barrier, handBall, flyingBall, guideExplore}) part->SetActive(false);
  rest_ = handBall->AnchoredPosition();
}

void ExploreRoleItemGui::ShowFigure() {
  won_ = true;
  barrier->SetActive(false);
  figure->SetActive(true);
  figure->SetAlpha(0);
  FadeTo(*figure, 1, 1);
  roleName->SetActive(true);
}

void ExploreRoleItemGui::WakeUpModel() {
  Play("barrier_standby");
  ball_.reset();
  figure->SetActive(true);
  barrier->SetActive(true);
  flyingBall->SetActive(false);
  handBall->SetActive(true);
  handBall->SetAnchoredPosition(rest_);
  hand->SetEnabled(true);
  idle_ = 0;
}

// Each frame

void ExploreRoleItemGui::OnUpdate() {
  seen_ = Seen(place_, host().Device.Attitude.Direction());
  place(*figure, seen_, 1);
  place(*barrier, seen_, 1);
  if (ball_) fly();
  if (hand->Dragging()) {  // a throw begins where the finger rested last
    glm::vec2 now = handBall->AnchoredPosition();
    if (now == before_) from_ = now;
    before_ = now;
    idle_ = 0;
  }
  constexpr float kIdle = 5;
  idle_ += host().Clock.Step();
  guideExplore->SetActive(handBall->ActiveSelf() && idle_ > kIdle);
}

void ExploreRoleItemGui::place(citywalk::Node& thing, glm::vec3 seen, float size) const {
  bool ahead = seen.z > 1;
  thing.SetScale(ahead ? size * place_.z / seen.z : 0);
  if (ahead) thing.SetAnchoredPosition(glm::vec2(seen) * (kFocus / seen.z));
}

// The throw

void ExploreRoleItemGui::pressed() {
  from_ = before_ = handBall->AnchoredPosition();
  guideExplore->SetActive(false);
}

void ExploreRoleItemGui::released() {
  glm::vec3 from = InHand(from_), to = InHand(handBall->AnchoredPosition());
  if (handBall->AnchoredPosition() == rest_) return;
  hand->SetEnabled(false);
  if (glm::distance(from, to) / 2.52f <= 0.1f || to.y <= from.y) {
    AnchorTo(*handBall, rest_, 0.3f);
    comeBack(run_, 0.5, "ball_back");
    return;
  }
  Play("ball_throw");
  handBall->SetActive(false);
  flyingBall->SetActive(true);
  ball_.emplace(from, to, seen_.z - kHand, host().Device.Attitude.Direction());
}

void ExploreRoleItemGui::fly() {
  auto fate = ball_->Fly(host().Clock.Step(), place_);
  glm::vec3 seen = Seen(ball_->Place(), host().Device.Attitude.Direction());
  if (seen.z > 1) {
    flyingBall->SetAnchoredPosition(glm::vec2(seen) * (kFocus / seen.z));
    flyingBall->SetScale(kHand / seen.z);
  }
  if (fate == ThrownBall::Fate::Flies) return;
  ball_.reset();
  if (fate == ThrownBall::Fate::Hits)
    hit(run_);
  else
    comeBack(run_, 1, "ball_bounceup");
}

Task<> ExploreRoleItemGui::hit(Scope& run) {
  won_ = true;
  flyingBall->SetActive(false);
  Play("barrier_disappear");
  FadeTo(*barrier, 0, 0.8f);
  ScaleTo(*barrier, 2, 0.8f);
  co_await Seconds(1.5);
  barrier->SetActive(false);
  barrier->SetAlpha(1);
  roleName->SetActive(true);
  Won();
}

Task<> ExploreRoleItemGui::comeBack(Scope& run, double pause, const char* sound) {
  Play(sound);
  co_await Seconds(pause);
  WakeUpModel();
}

}  // namespace citywalk
