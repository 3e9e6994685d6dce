#include "app/guide/pages/theme_intro_images.hpp"

#include "host/drawing/screen.hpp"
#include "host/host.hpp"
#include "host/layout/arranger.hpp"
#include "host/stage/tween.hpp"

namespace citywalk {
HOST_COMPONENT(ThemeIntroImages);

namespace {

constexpr int kFrames = 4;

int Around(int place, int count) { return (place % count + count) % count; }

}  // namespace

void ThemeIntroImages::SetImages(std::vector<std::string> images) {
  showing_.End();
  Texture2DCacheTools::CleanTexture(cachedTextures_);
  images_ = std::move(images);
  image_ = frame_ = 0;
  turning_ = false;
  bars->Fill(images_, [](const std::string&, Node&) {});
  curPoint->SetActive(!images_.empty());
  for (int beside : {-1, 1, 0, 2}) {
    Node& node = frame(beside)->node();
    KillTweens(node);
    node.SetActive(beside != 2 && !images_.empty());
    node.SetAnchoredPosition({static_cast<float>(beside) * maxDistance, 0});
    node.SetScale(beside == 0 ? 1 : minScale);
    if (node.ActiveSelf()) draw(beside);
  }
  if (images_.empty()) return;
  frame(0)->node().SetLast();
  mark(true);
}

const Ref<Image>& ThemeIntroImages::frame(int beside) const {
  return pictureFrames.at(Around(frame_ + beside, kFrames));
}

void ThemeIntroImages::draw(int beside) {
  int count = static_cast<int>(images_.size());
  Texture2DCacheTools::DrawImage(showing_, images_[Around(image_ + beside, count)], frame(beside),
                                 cachedTextures_);
}

void ThemeIntroImages::OnDrag(const PointerEvent& event) {
  constexpr float kEnough = 0.05f;  // of the screen's width
  glm::vec2 way = event.Position - event.PressPosition;
  if (swiped_ || glm::length(way) <= kEnough * static_cast<float>(host().Screen.Size().x)) return;
  swiped_ = true;
  way.x > std::abs(way.y) ? Prev() : Next();
}

// The frame that nobody sees becomes the neighbour on the side where one is missing.
void ThemeIntroImages::turn(int way) {
  if (images_.empty() || std::exchange(turning_, true)) return;
  image_ = Around(image_ + way, static_cast<int>(images_.size()));
  frame_ = Around(frame_ + way, kFrames);
  mark(false);
  float side = static_cast<float>(way) * maxDistance;
  Node &coming = frame(way)->node(), &middle = frame(0)->node(), &leaving = frame(-way)->node();
  coming.SetAnchoredPosition({side, 0});
  coming.SetScale(minScale);
  draw(way);
  ScaleTo(middle, 1, time);
  AnchorXTo(middle, 0, time).OnStep({this, [this, &middle] {
                                       if (std::abs(middle.AnchoredPosition().x) <= maxDistance / 2)
                                         middle.SetLast();
                                     }});
  ScaleTo(leaving, minScale, time);
  AnchorXTo(leaving, -side, time).OnComplete({this, [this, way] {
                                                frame(2)->node().SetActive(false);
                                                frame(way)->node().SetActive(true);
                                                frame(0)->node().SetLast();
                                                turning_ = false;
                                              }});
}

void ThemeIntroImages::mark(bool now) {
  Node& bar = (*bars)[image_];
  LayOutNow(*bar.Parent());
  glm::vec3 place = curPoint->Parent()->FromWorld(bar.Position());
  now ? curPoint->SetLocalPosition(place) : void(PositionTo(*curPoint, place, time));
}

}  // namespace citywalk
