#include "assets/texture_2d_cache_tools.hpp"
#include "framework/core.hpp"
#include "host/arranger.hpp"
#include "host/tween.hpp"
#include "ui/carousel.hpp"

namespace citywalk {
HOST_COMPONENT(TourCarousel);

void TourCarousel::InitCarousel(const std::vector<std::string>& images) {
  Texture2DCacheTools::CleanTexture(pictures_);
  MyScrollRect->onValueChanged.RemoveOwner(this);
  MyScrollRect->onValueChanged.Add(this, &TourCarousel::track);
  MyScrollRect->onEndDrag.RemoveOwner(this);
  MyScrollRect->onEndDrag.Add(this, &TourCarousel::snap);
  itemList->Fill(images, [this](const std::string& image, citywalk::Node& page, Scope& filling) {
    page.Get<Image>()->overridePicture = nullptr;
    Texture2DCacheTools::DrawImage(filling, image, page.Get<Image>(), pictures_);
  });
  barList->Fill(images, [](const std::string&, citywalk::Node&) {});
  index = 0;
  markBar();
}

void TourCarousel::track() {
  float x = MyScrollRect->content->AnchoredPosition().x;
  int page = -static_cast<int>((x - ItemDelt) / static_cast<float>(ItemSize));
  index = std::clamp(page, 0, std::max(static_cast<int>(barList->Count()) - 1, 0));
}

void TourCarousel::snap() {
  track();
  MyScrollRect->StopMovement();
  AnchorXTo(*MyScrollRect->content, static_cast<float>(-ItemSize * index), 0.2f)
      .OnComplete({this, [this] {
                     MyScrollRect->StopMovement();
                     markBar();
                   }});
}

void TourCarousel::markBar() {
  citywalk::Node* bar = barList->GetGoItem(index);
  if (!bar || !curBar) return;
  LayOutNow(*bar->Parent());
  curBar->SetPosition(bar->Position());
}

void TourCarousel::OnDestroy() {
  if (Core::Instance) Texture2DCacheTools::CleanTexture(pictures_);
}

}  // namespace citywalk
