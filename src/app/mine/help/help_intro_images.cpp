#include "app/mine/help/help_intro_images.hpp"

#include "framework/screens/screen_manager.hpp"

namespace citywalk {
HOST_COMPONENT(HelpPicture);
HOST_COMPONENT(HelpIntroImages);

Task<> HelpPicture::SetPicture(std::string path) {
  showing_.End();
  co_await cachedTextures_.Show(showing_, path, picture);
}

const std::string& HelpIntroImages::image(int way) const {
  int count = static_cast<int>(images_.size());
  return images_.at((index_ + way + count) % count);
}

Task<> HelpIntroImages::SetImages(std::vector<std::string> paths) {
  turning_.End();
  doAni_ = false;
  images_ = std::move(paths);
  index_ = frame_ = 0;
  bars->Fill(images_, [](const std::string&, Node&) {});
  markPoint();
  for (auto& picture : pictures) picture->node().SetActive(false);
  if (images_.empty()) co_return;
  for (int way : {-1, 1, 0}) {
    place(way);
    frame(way).node().SetActive(true);
    frame(way).SetPicture(image(way));
  }
  frame(0).node().SetLast();
}

void HelpIntroImages::place(int way) {
  frame(way).node().SetAnchoredPosition({static_cast<float>(way) * MaxDistance, 0});
  frame(way).node().SetScale(way == 0 ? 1 : MinScale);
}

void HelpIntroImages::markPoint() {
  for (int i = 0; i < std::ssize(images_); ++i) (*bars)[i].Get<Image>()->color = i == index_ ? mark : rest;
}

// The picture that comes into view is there before anything moves.
Task<> HelpIntroImages::turn(Scope& turning, int way) {
  if (images_.empty() || std::exchange(doAni_, true)) co_return;
  int count = static_cast<int>(images_.size());
  index_ = (index_ + way + count) % count;
  frame_ = (frame_ + way + 4) % 4;
  markPoint();
  place(way);
  co_await frame(way).SetPicture(image(way));
  frame(0).node().SetLast();
  for (int moved : {0, -way}) {
    ScaleTo(frame(moved).node(), moved == 0 ? 1 : MinScale, time);
    AnchorXTo(frame(moved).node(), static_cast<float>(moved) * MaxDistance, time);
  }
  co_await Seconds(time);
  frame(2).node().SetActive(false);
  frame(way).node().SetActive(true);
  frame(0).node().SetLast();
  doAni_ = false;
}

void HelpIntroImages::OnBeginDrag(const PointerEvent&) {
  way_ = {0, 0};
  swiped_ = false;
}

// One swipe turns once.
void HelpIntroImages::OnDrag(const PointerEvent& event) {
  way_ += event.Step;
  if (swiped_ || glm::length(way_) < ScreenManager::MainCanvasSize.x * 0.05f) return;
  swiped_ = true;
  std::abs(way_.x) > std::abs(way_.y) && way_.x > 0 ? Prev() : Next();
}

}  // namespace citywalk
