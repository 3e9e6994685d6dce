#include "app/shop/tours/slide_show.hpp"

#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/host.hpp"
#include "ui/media/puzzle_gui.hpp"

namespace citywalk {
HOST_COMPONENT(SlideShow);
HOST_COMPONENT(SliderShowImageItem);

namespace {
constexpr glm::vec2 kDot{9, 8}, kCurrentDot{30, 8};
constexpr float kMoveSeconds = 1 / 3.0f;
}  // namespace

void SliderShowImageItem::InitItem(const std::shared_ptr<SlideShowDto>& slide, Scope& filling) {
  cachedTextures_.Show(filling, slide->image, Get<RawImage>());
  OnRowTap(*this, node(), [slide] {
    if (slide->type == SlideJumpType::GuideIntro)
      GuiManager::Instance->Open<PuzzleGui>({slide->title, slide->intro_image, true});
    if (slide->type == SlideJumpType::SetMeal && slide->type_id != 0)
      GuiManager::Instance->Open("PackageDetailGui", {slide->type_id, slide->title});
  });
}

void SlideShow::OnCreate() {
  scrollRect->onValueChanged.Add(this, [this](glm::vec2) { placeSlides(); });
  scrollRect->onBeginDrag.Add(this, [this](const PointerEvent&) { moving_.Kill(); });
  scrollRect->onEndDrag.Add(this, [this](const PointerEvent&) {
    if (!scrollRect->Dragging()) moveTo(std::round(page()));
  });
}

void SlideShow::InitSlideShow(const std::vector<std::shared_ptr<SlideShowDto>>& slides) {
  moving_.Kill();
  count_ = static_cast<int>(slides.size());
  rest_ = index_ = 0;
  scrollRect->SetEnabled(count_ > 1);
  content->Fill(slides, &SliderShowImageItem::InitItem);
  content->node().SetAnchoredPosition({0, 0});
  if (dots) dots->Fill(std::vector<int>(count_ > 1 ? count_ : 0), [](int, Node&) {});
  placeSlides();
}

float SlideShow::page() const { return -content->node().AnchoredPosition().x / width(); }

// Each stands at that of its places which is nearest to the view.
void SlideShow::placeSlides() {
  if (count_ == 0) return;
  float shown = page();
  for (int i = 0; i < count_; ++i) {
    float round = std::round((shown - static_cast<float>(i)) / static_cast<float>(count_));
    (*content)[i].SetAnchoredPosition(
        {(static_cast<float>(i) + round * static_cast<float>(count_)) * width(), 0});
  }
  int nearest = static_cast<int>(std::round(shown)) % count_;
  index_ = nearest < 0 ? nearest + count_ : nearest;
  for (int i = 0; dots && i < dots->Count(); ++i) (*dots)[i].SetSize(i == index_ ? kCurrentDot : kDot);
}

void SlideShow::MoveToIndex(int index) {
  if (!moving_.Playing() && index != index_) moveTo(std::round(page()) + static_cast<float>(index - index_));
}

// The way doesn't grow with the rounds.
void SlideShow::moveTo(float page) {
  rest_ = 0;
  moving_ =
      AnchorXTo(content->node(), -page * width(), kMoveSeconds)
          .OnComplete({this, [this] {
                         placeSlides();
                         content->node().SetAnchoredPosition({-static_cast<float>(index_) * width(), 0});
                         placeSlides();
                       }});
}

void SlideShow::OnUpdate() {
  if (count_ < 2 || scrollRect->Dragging() || moving_.Playing()) return;
  rest_ += host().Clock.Step();
  if (rest_ > mLoopSpaceTime) MoveToIndex(index_ + 1);
}

}  // namespace citywalk
