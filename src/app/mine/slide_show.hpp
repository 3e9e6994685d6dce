#pragma once
#include <memory>

#include "app/mine/slide_show_dto.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "host/controls/scroll_area.hpp"
#include "host/controls/scroll_bar.hpp"
#include "host/stage/tween.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// Banners of the server in a ring, one in view: they turn by themselves and follow the finger without an end.
// Its content is as large as one banner.
class SlideShow : public ScrollArea {
 public:
  void InitSlideShow(const std::vector<std::shared_ptr<SlideShowDto>>& shown);
  void MoveToIndex(int index);  // counted from the present one on
  int Index() const;            // of the banner in view

  void OnCreate() override;
  void OnUpdate() override;

 private:
  static void open(const SlideShowDto& slide);
  float position() const;  // in banners; it goes on growing from round to round
  void glideTo(float position);
  void place();
  void changeBars();

  Ref<ItemList> slides, bars;
  float mLoopSpaceTime = 2;
  FIELDS(SlideShow, ScrollArea, slides, bars, mLoopSpaceTime)
  int itemCount = 0, m_preIndex = 0;
  float currTimeDelta = 0;  // seconds at rest
  Tween glide_;
  Texture2DCacheTools::Names pictures_;
};

}  // namespace citywalk
