#pragma once
#include "assets/texture_2d_cache_tools.hpp"
#include "host/controls/button.hpp"
#include "host/controls/scroll_area.hpp"
#include "host/drawing/image.hpp"
#include "host/stage/part.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// Pictures of the resource server side by side, one page in view: glides to the current one, turns by itself
// and follows the finger.
class Carousel : public Component {
 public:
  void InitImage(const std::vector<std::string>& images);
  void Init(int childCount);
  void ResetImage();  // the first page shows its placeholder again

  // Pages
  void MoveToIndex(int preIndex, int index);  // past the end: the first
  void BtnLeftGo() { glideTo(nowindex_ - 1); }
  void BtnRightGo() { glideTo(nowindex_ + 1); }
  void ButtonInit();
  void ChangeBars(int index);  // marks this one
  int Index() const { return nowindex_; }
  Callback<int> OnDragIndexCallBack;  // the new page, after a drag or by itself

  float IntervelTime = 5, CellSizeWidth = 0, CellSizeHeight = 0;
  float Smooting = 5;         // the share of the way that a second takes
  float sensitivity = 0.15f;  // of a drag, in shares of the whole width
  Ref<Button> NextPage, PrePage;
  bool IsAutoPlay = false, IsHideBar = true, IsClick = false;  // IsClick: a tap opens the picture
  Ref<ScrollArea> ScrollRect;
  Ref<ItemList> ContentItemlist, BarsItemlist;
  SharedPicture sprite;
  FIELDS(Carousel, Component, IntervelTime, CellSizeWidth, CellSizeHeight, Smooting, sensitivity, NextPage,
         PrePage, IsAutoPlay, IsHideBar, IsClick, ScrollRect, ContentItemlist, BarsItemlist, sprite)

  void OnUpdate() override;

 private:
  void drawPage(const std::string& image, Node& page, Scope& filling);
  void endDrag();
  void glideTo(int index);
  float positionOf(int index) const;

  Texture2DCacheTools::Names pictures_;
  int pages_ = 1, nowindex_ = 0;
  float targetPos_ = 0, elapsed_ = 0;
};

// Sizes and fills the carousel on its node.
//
//   carousel->InitCarousel(686, 386, pictures);
class SetCarousel : public Component {
 public:
  void InitCarousel(float width, float height, const std::vector<std::string>& images);
  void ResetCarousel() { Part<Carousel>(node()).ResetImage(); }
};

// Pages of a fixed width; a mark stands at the bar of the one in view.
class TourCarousel : public Component {
 public:
  void InitCarousel(const std::vector<std::string>& images);
  int Index() const { return index_; }

  Ref<ScrollArea> MyScrollRect;
  Ref<ItemList> itemList, barList;
  Ref<Node> curBar;
  int ItemSize = 622;
  float ItemDelt = 0;
  bool IsCircleRect = true;  // with round corners
  FIELDS(TourCarousel, Component, MyScrollRect, itemList, barList, curBar, ItemSize, ItemDelt, IsCircleRect)

 private:
  void snap();
  void markBar();

  Texture2DCacheTools::Names pictures_;
  int index_ = 0;
};

}  // namespace citywalk
