#pragma once
#include "assets/texture_2d_cache_tools.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// Pictures that follow each other round and round: one in the middle, its neighbours smaller beside it. A
// swipe on the node turns it. Four frames are enough, whatever their number.
class ThemeIntroImages : public Component, public DragHandler {
 public:
  void SetImages(std::vector<std::string> images);
  void Prev() { turn(-1); }
  void Next() { turn(1); }

  void OnBeginDrag(const PointerEvent&) override { swiped_ = false; }
  void OnDrag(const PointerEvent& event) override;

 private:
  const Ref<Image>& frame(int beside) const;
  void draw(int beside);
  void turn(int way);
  void mark(bool now);

  std::vector<Ref<Image>> pictureFrames;
  Ref<ItemList> bars;
  Ref<Node> curPoint;
  float minScale = 0.82f, maxDistance = 150, time = 0.25f;
  FIELDS(ThemeIntroImages, Component, pictureFrames, bars, curPoint, minScale, maxDistance, time)

  std::vector<std::string> images_;
  int image_ = 0, frame_ = 0;
  bool swiped_ = false, turning_ = false;
  Texture2DCacheTools::Names cachedTextures_;
  Scope showing_{*this};
};

}  // namespace citywalk
