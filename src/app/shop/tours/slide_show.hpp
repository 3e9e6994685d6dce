#pragma once
#include "app/shop/tours/slide_show_dto.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "host/controls/scroll_area.hpp"
#include "host/stage/tween.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// One banner: a tap opens the tour that it advertises, or its picture story.
class SliderShowImageItem : public Component {
 public:
  void InitItem(const std::shared_ptr<SlideShowDto>& slide, Scope& filling);

 private:
  Texture2DCacheTools::Names cachedTextures_;
};

// Banners that turn without an end, by themselves or with the finger. The first one stands behind the last.
class SlideShow : public Component {
 public:
  void InitSlideShow(const std::vector<std::shared_ptr<SlideShowDto>>& slides);
  void MoveToIndex(int index);  // counted from the current one, also past the end
  int Index() const { return index_; }

  float mLoopSpaceTime = 2;  // seconds that each is shown
  Ref<ScrollArea> scrollRect;
  Ref<ItemList> content, dots;
  FIELDS(SlideShow, Component, mLoopSpaceTime, scrollRect, content, dots)

  void OnCreate() override;
  void OnUpdate() override;

 private:
  float width() const { return scrollRect->node().Width(); }
  float page() const;  // in view, also between two
  void placeSlides();
  void moveTo(float page);

  int count_ = 0, index_ = 0;
  double rest_ = 0;  // since the last movement
  Tween moving_;
};

}  // namespace citywalk
