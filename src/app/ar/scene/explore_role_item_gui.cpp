#include "app/ar/scene/explore_role_item_gui.hpp"

#include "app/ar/camera/ar_session_init.hpp"
#include "assets/asset_cache_service.hpp"
#include "assets/node_tools.hpp"
#include "framework/device/audio_manager.hpp"
#include "framework/device/camera_helper.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/settings/setting_service.hpp"
#include "framework/utils/utils.hpp"
#include "host/drawing/screen.hpp"
#include "host/space/rigid_body.hpp"
#include "host/stage/node_copy.hpp"
#include "host/stage/part.hpp"
#include "host/stage/tween.hpp"
#include "host/tasks/waits.hpp"
#include "net/rest_service.hpp"

namespace citywalk {
HOST_COMPONENT(ExploreRoleItemGui);

namespace {

constexpr float kGravity = -9.8f, kGravityCoef = 3, kForceCoef = 50;
constexpr float kHintAfter = 5;                  // seconds
constexpr glm::vec3 kViewPos{0.5f, 0.1f, 5.5f};  // of the hand ball: shares of the view, and units ahead
constexpr glm::vec3 kParked{0, -10'000, 0};

void Play(const char* sound) { AudioManager::Instance().PlayAudio(sound); }
Camera& Eye() { return *CameraHelper::Instance->ArCamera; }

void Animate(const Ref<Node>& ball, const char* clip) {
  if (auto* animator = ball ? ball->Get<Animator>() : nullptr) animator->Play(clip);
}

}  // namespace

glm::vec3 ThrowOf(glm::vec3 from, glm::vec3 to, glm::vec3 head, const glm::quat& camera) {
  constexpr float kAlong = 1.6f;
  glm::vec3 way = glm::normalize(to) - glm::normalize(from);
  float angle = glm::radians(std::clamp((glm::distance(from, to) * 0.25f + 1) * 60, 60.0f, 75.0f));
  glm::vec3 push = glm::vec3(way.x, way.y / angle, way.y) * kForceCoef;
  if (float gap = head.z - to.z; gap > 1 && push.z > 0.1f) {
    push *= std::clamp(push.z, gap - 1, gap + 1) / push.z;
    float seconds = gap / (push.z * kAlong * kGravityCoef);
    float highest = (head.y - to.y) / seconds / kGravityCoef - kGravity * seconds / 2;
    push.y = std::clamp(highest, 0.0f, push.y);
  }
  return camera * push * glm::vec3(kAlong, 1, kAlong) * kGravityCoef;
}

// Setting up

Task<> ExploreRoleItemGui::StartInit(Scope& opening, SharedExplore point) {
  DestroyTemplate();
  point_ = std::move(point);
  co_await Until([] { return Core::ReInitModel; });
  co_await createModels(opening);
  RigidBody::Gravity = {0, kGravity * kGravityCoef, 0};
}

Task<> ExploreRoleItemGui::createModels(Scope& opening) {
  models_ = host().Find("_MainRoot/ExploreEventRoot")->Add(Copy(*exploreRoleModels));
  models_->SetLocalPosition(ArSessionInit::Instance->Placement());
  models_->SetActive(true);
  personModel_ = models_->Find("person");
  personModel_->SetActive(false);

  NodeTools::RemoveAllReourseNode();
  co_await loadFigure(opening);
  personCircleModel_ = co_await NodeTools::RourseNodeDefault("pingzhang", personModel_);
  if (!roleModel_ || !personCircleModel_) throw std::runtime_error("a figure can't be shown");

  sphereModel_ = models_->Find("Sphere");
  sphereModel_->Get<CollisionObject>()->ExitCallBack.Add(this, &ExploreRoleItemGui::exit);
  sphereModelARUI_ = models_->Find("SphereARUI");
  sphereModelARUI_->SetParent(Eye().node());
  auto& hand = *sphereModelARUI_->Get<DragObject>();
  hand.StartPressCallBack.Add(this, &ExploreRoleItemGui::startPress);
  hand.PressCallBack.Add(this, &ExploreRoleItemGui::press);
  hand.EndPressCallBack.Add(this, &ExploreRoleItemGui::endPress);
  glm::vec2 view = host().Screen.Size();
  rest_ = Eye().node().FromWorld(Eye().ScreenToWorldPoint({glm::vec2(kViewPos) * view, kViewPos.z}));
  sphereModelARUI_->SetLocalPosition(rest_);
  sphereModelARUI_->SetActive(false);
}

// What has no model of its own is shown by its picture, or as a light until that has come.
Task<> ExploreRoleItemGui::loadFigure(Scope& opening) {
  SharedFigure card = point_->figure;
  if (card && !card->model_name.empty())
    roleModel_ = co_await NodeTools::ResourseNodeArea(Utils::AreaModels(), card->model_name, personModel_,
                                                      {0, 0, 0}, true);
  if (roleModel_) co_return;
  auto picture = AssetCacheService::Instance->LoadTexture2DFromServer(
      card && !card->image_name.empty() ? card->image_name : point_->place_theme_image);
  co_await EndOf(picture, RestService::kAsideSeconds);
  roleModel_ = co_await NodeTools::RourseNodeDefault("thing", personModel_);
  if (roleModel_) draw(opening, Part(*roleModel_, "Parts/Thing").Get<FlatBody>(), picture);
}

Task<> ExploreRoleItemGui::draw(Scope&, Ref<FlatBody> thing, Task<SharedPicture> coming) {
  auto picture = co_await coming;
  if (!picture || !thing) co_return;
  thing->picture = picture;
  glm::vec2 shape(picture->Width(), picture->Height()), room = thing->node().Size();
  thing->node().SetSize(shape * std::min(room.x / shape.x, room.y / shape.y));
}

void ExploreRoleItemGui::DestroyTemplate() {
  run_.End();
  throw_.End();
  AudioManager::Instance().StopAudio("barrier_standby");
  for (auto* gone : {&models_, &sphereModelARUI_, &successRoleName_})
    if (Node* node = std::exchange(*gone, nullptr)) node->Destroy();
  waiting_ = thrown_ = false;
  isDrag_ = true;
  idle_ = 0;
  for (auto& part : {sphereUI, guideExplore, successPlane})
    if (part) part->SetActive(false);
}

void ExploreRoleItemGui::ResetUIAndBuildModel() {
  waiting_ = false;
  personCircleModel_->SetActive(false);
  sphereModelARUI_->SetActive(false);
  constexpr float kAppears = 1;  // seconds
  bool hidden = !personModel_->ActiveSelf();
  personModel_->SetActive(true);
  if (hidden) {
    personModel_->SetAlpha(0);
    FadeTo(*personModel_, 1, kAppears);
  }
  if (auto* model = roleModel_->Get<ModelDisplay>()) model->PlayAni(AniNameDefine::ScissorsHand);
  successPlane->SetActive(true);
  NodeTools::RourseNodeDefault("hx_zi", personModel_);
  tellName(run_, hidden ? kAppears : 0);
}

Task<> ExploreRoleItemGui::tellName(Scope& run, float after) {
  co_await Seconds(after);
  successRoleName_ = co_await NodeTools::RourseNodeDefault("RoleName", successPlane);
  if (!successRoleName_) co_return;
  bool known = point_->figure && !point_->figure->name.empty();
  successRoleName_->GetBelow<Label>().at(0)->SetText(known ? point_->figure->name : point_->name);
}

// Each frame, after the camera has turned

void ExploreRoleItemGui::OnLateUpdate() {
  if (!models_ || !sphereModelARUI_) return;
  personModel_->SetWorldRotation(Eye().node().WorldRotation());
  sphereUI->SetActive(sphereModelARUI_->ActiveSelf());
  follow(*sphereUI, sphereModelARUI_->Position());
  if (successRoleName_) {
    follow(*successRoleName_, personModel_->ToWorld({0, 1.6f, 0}));
    successRoleName_->SetAnchoredPosition(successRoleName_->AnchoredPosition() +
                                          glm::vec2(node().Width() / 4, 0));
  }
  idle_ += host().Clock.Step();
  guideExplore->SetActive(waiting_ && !thrown_ && InView && idle_ >= kHintAfter);
}

void ExploreRoleItemGui::follow(Node& onPage, glm::vec3 place) const {
  glm::vec3 seen = Eye().WorldToScreenPoint(place);
  onPage.SetAlpha(seen.z > 0 ? 1 : 0);  // else it is behind the visitor
  if (seen.z > 0) onPage.SetAnchoredPosition(node().FromWorld(host().Screen.ToWorld(seen)));
}

// The throw

void ExploreRoleItemGui::WakeUpModel() {
  throw_.End();
  personModel_->SetActive(true);
  AudioManager::Instance().PlayAudio("barrier_standby")->SetLoop(true);
  Animate(sphereUI, "sjq");
  sphereModel_->Get<RigidBody>()->isKinematic = true;
  sphereModel_->SetLocalPosition(kParked);
  sphereModelARUI_->SetLocalPosition(rest_);
  sphereModelARUI_->SetActive(true);
  waiting_ = true;
  thrown_ = false;
  sphereModelARUI_->Get<DragObject>()->EnableDrag = isDrag_;
}

void ExploreRoleItemGui::SetDragValue(bool isDrag) {
  isDrag_ = isDrag;
  if (sphereModelARUI_) sphereModelARUI_->Get<DragObject>()->EnableDrag = isDrag && waiting_ && !thrown_;
}

void ExploreRoleItemGui::startPress(const std::string& name) {
  from_ = before_ = sphereModelARUI_->LocalPosition();
  idle_ = 0;
  Animate(sphereUI, "sjq_xz");
}

// A throw begins where the finger rested last. A frame or two don't make a rest: so long it takes to lift it.
void ExploreRoleItemGui::press(const std::string& name) {
  constexpr float kRest = 0.1f;
  if (name.empty()) return;
  idle_ = 0;
  glm::vec3 now = sphereModelARUI_->LocalPosition();
  rested_ = now == before_ ? rested_ + host().Clock.Step() : 0;
  if (rested_ > kRest) from_ = now;
  before_ = now;
}

void ExploreRoleItemGui::endPress(const std::string& name) {
  constexpr float kShortest = 0.252f;
  if (name.empty()) return;
  Animate(sphereUI, "sjq");
  glm::vec3 end = sphereModelARUI_->LocalPosition();
  if (glm::distance(end, rest_) < 1e-5f) return;
  sphereModelARUI_->Get<DragObject>()->EnableDrag = false;
  thrown_ = true;
  if (glm::distance(from_, end) > kShortest && end.y > from_.y)
    hitSphere(end);
  else
    comeBack(run_);
}

void ExploreRoleItemGui::hitSphere(glm::vec3 end) {
  AudioManager::Instance().StopAudio("barrier_standby");
  Play("ball_throw");
  sphereModelARUI_->SetActive(false);
  sphereModel_->SetPosition(sphereModelARUI_->Position());
  sphereModel_->Get<CollisionObject>()->EnableCollsion = true;
  auto& body = *sphereModel_->Get<RigidBody>();
  body.isKinematic = false;
  glm::vec3 head = Eye().FromWorld() * glm::vec4(roleModel_->ToWorld({0, 1.5f, 0}), 1);
  body.AddImpulse(ThrowOf(from_, end, head, Eye().node().WorldRotation()));
  losePatience(throw_);
}

// It touches something no more.
void ExploreRoleItemGui::exit(const std::string& name) {
  sphereModel_->Get<CollisionObject>()->EnableCollsion = false;
  if (name == roleModel_->Name()) return hit();
  miss(run_);
}

void ExploreRoleItemGui::hit() {
  waiting_ = false;
  Play("barrier_disappear");
  personCircleModel_->SetActive(false);
  NodeTools::RourseNodeDefault("pingzhang_xs", personModel_);
  sphereModel_->SetLocalPosition(kParked);
  Core::Instance->PostNotification(NotificationName::Guide_ArThrowComplete);
  Freed();
}

Task<> ExploreRoleItemGui::miss(Scope& run) {
  Play("ball_bounceup");
  co_await Seconds(1);
  sphereModel_->Get<RigidBody>()->isKinematic = true;
  sphereModel_->SetLocalPosition(kParked);
  co_await comeBack(run);
}

Task<> ExploreRoleItemGui::comeBack(Scope& run) {
  Play("ball_back");
  sphereModelARUI_->SetActive(true);
  PositionTo(*sphereModelARUI_, rest_, 0.3f);
  Animate(sphereUI, "sjq_th");
  co_await Seconds(0.5);
  WakeUpModel();
  idle_ = kHintAfter;  // what was wrong stands in the hint
}

// A ball that meets nothing comes back as well.
Task<> ExploreRoleItemGui::losePatience(Scope& thrown) {
  co_await Seconds(3);
  auto& sensor = *sphereModel_->Get<CollisionObject>();
  if (std::exchange(sensor.EnableCollsion, false)) miss(run_);
}

}  // namespace citywalk
