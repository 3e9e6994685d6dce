#include "app/mine/slide_show.hpp"

#include "framework/device/audio_manager.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/gui_manager.hpp"
#include "host/host.hpp"
#include "ui/media/puzzle_gui.hpp"

namespace citywalk {
HOST_COMPONENT(SlideShow);

namespace {
constexpr float kGlideSeconds = 1.0f / 3;
constexpr glm::vec2 kBar{9, 8}, kCurrentBar{30, 8};
}  // namespace

void SlideShow::OnCreate() {
  movementType = MovementType::Unrestricted;
  vertical = inertia = false;
  onBeginDrag.Add(this, [this](const PointerEvent&) { glide_.Kill(); });
  onEndDrag.Add(this, [this](const PointerEvent&) {
    if (itemCount > 1) glideTo(std::round(position()));
  });
}

void SlideShow::InitSlideShow(const std::vector<std::shared_ptr<SlideShowDto>>& shown) {
  glide_.Kill();
  StopMovement();
  content->SetAnchoredPosition({0, 0});
  itemCount = static_cast<int>(shown.size());
  horizontal = itemCount > 1;
  m_preIndex = 0;
  currTimeDelta = 0;
  Texture2DCacheTools::CleanTexture(pictures_);
  slides->Fill(shown,
               [this](const std::shared_ptr<SlideShowDto>& slide, citywalk::Node& page, Scope& filling) {
                 Ref<Image> image = page.Get<Image>();
                 image->overridePicture = nullptr;
                 Texture2DCacheTools::DrawImage(filling, slide->image, image, pictures_);
                 EventTriggerListener::Get(page).OnClickCallback = [slide](citywalk::Node*) { open(*slide); };
               });
  if (bars) bars->Reset();
  if (bars && itemCount > 1) bars->Fill(shown, [](const std::shared_ptr<SlideShowDto>&, citywalk::Node&) {});
  changeBars();
  place();
}

void SlideShow::open(const SlideShowDto& slide) {
  AudioManager::Instance().PlayAudio("click");
  if (slide.type == SlideJumpType::GuideIntro)
    GuiManager::Instance->Open<PuzzleGui>({slide.title, slide.intro_image, true});
  if (slide.type == SlideJumpType::SetMeal && slide.type_id != 0)
    GuiManager::Instance->Open("PackageDetailGui", {slide.type_id});
}

float SlideShow::position() const { return -content->AnchoredPosition().x / content->Size().x; }

int SlideShow::Index() const {
  int round = static_cast<int>(std::lround(position())) % std::max(itemCount, 1);
  return round < 0 ? round + itemCount : round;
}

void SlideShow::MoveToIndex(int index) {
  if (itemCount > 1 && !glide_.Playing())
    glideTo(std::round(position()) + static_cast<float>(index - Index()));
}

void SlideShow::glideTo(float position) {
  StopMovement();
  glide_ = AnchorXTo(*content, -position * content->Size().x, kGlideSeconds);
}

void SlideShow::OnUpdate() {
  if (itemCount < 2) return;
  place();
  if (std::exchange(m_preIndex, Index()) != m_preIndex) changeBars();
  currTimeDelta = Dragging() || glide_.Playing() ? 0 : currTimeDelta + host().Clock.Step();
  if (currTimeDelta > mLoopSpaceTime) MoveToIndex(Index() + 1);
}

// Each banner where the ring is nearest to the view.
void SlideShow::place() {
  float width = content->Size().x, ring = static_cast<float>(std::max(itemCount, 1));
  for (int i = 0; i < itemCount; ++i) {
    float round = std::round((position() - static_cast<float>(i)) / ring) * ring;
    (*slides)[i].SetLocalPosition({(static_cast<float>(i) + round) * width, 0, 0});
  }
}

void SlideShow::changeBars() {
  for (int i = 0; bars && i < bars->Count(); ++i) (*bars)[i].SetSize(i == Index() ? kCurrentBar : kBar);
}

}  // namespace citywalk
