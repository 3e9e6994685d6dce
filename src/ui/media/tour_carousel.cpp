#include "host/layout/arranger.hpp"
#include "host/stage/tween.hpp"
#include "ui/media/carousel.hpp"

namespace citywalk {
HOST_COMPONENT(TourCarousel);

namespace {
constexpr float kRounding = 0.032f;  // of the width
constexpr float kEnough = 0.15f;     // of a page, to go on to the next one
}  // namespace

void TourCarousel::InitCarousel(const std::vector<std::string>& images) {
  Texture2DCacheTools::CleanTexture(pictures_);
  MyScrollRect->onEndDrag.RemoveOwner(this);
  MyScrollRect->onEndDrag.Add(this, &TourCarousel::snap);
  itemList->Fill(images, [this](const std::string& image, Node& page, Scope& filling) {
    Ref<Image> shown = page.Get<Image>();
    shown->cornerRadius = IsCircleRect ? kRounding * static_cast<float>(ItemSize) : 0;
    Texture2DCacheTools::DrawImage(filling, image, shown, pictures_, ItemSize);
  });
  barList->Fill(images, [](const std::string&, Node&) {});
  MyScrollRect->StopMovement();
  MyScrollRect->content->SetAnchoredPosition({0, MyScrollRect->content->AnchoredPosition().y});
  index_ = 0;
  markBar();
}

void TourCarousel::snap() {
  if (MyScrollRect->Dragging()) return;  // by another finger
  MyScrollRect->StopMovement();
  float page = (ItemDelt - MyScrollRect->content->AnchoredPosition().x) / static_cast<float>(ItemSize);
  page += std::copysign(0.5f - kEnough, page - static_cast<float>(index_));
  index_ = std::clamp(static_cast<int>(std::round(page)), 0, std::max(barList->Count() - 1, 0));
  AnchorXTo(*MyScrollRect->content, static_cast<float>(-ItemSize * index_), 0.2f)
      .OnComplete({this, [this] {
                     MyScrollRect->StopMovement();
                     markBar();
                   }});
}

void TourCarousel::markBar() {
  Node* bar = barList->GetGoItem(index_);
  if (!bar || !curBar) return;
  LayOutNow(*bar->Parent());
  curBar->SetPosition(bar->Position());
}

}  // namespace citywalk
