#pragma once
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_component.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/input/pointer.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// One of the frames of HelpIntroImages.
class HelpPicture : public Component {
 public:
  Task<> SetPicture(std::string path);  // of the resource server

 private:
  Ref<RawImage> picture;
  FIELDS(HelpPicture, Component, picture)
  Texture2DCacheTools::Names cachedTextures_;
  Scope showing_{*this};
};

// Pictures that explain something, one in the middle and its neighbours smaller beside it. A swipe brings the
// next; the first follows the last.
class HelpIntroImages : public BaseComponent, public DragHandler {
 public:
  Task<> SetImages(std::vector<std::string> paths);
  void Prev() { turn(turning_, -1); }
  void Next() { turn(turning_, 1); }
  int Index() const { return index_; }

  void OnBeginDrag(const PointerEvent& event) override;
  void OnDrag(const PointerEvent& event) override;
  void OnEndDrag(const PointerEvent&) override {}

 private:
  Task<> turn(Scope& turning, int way);
  HelpPicture& frame(int way) const { return *pictures.at((frame_ + way + 4) % 4); }  // from the middle one
  const std::string& image(int way) const;
  void place(int way);
  void markPoint();

  std::vector<Ref<HelpPicture>> pictures;  // four: one is always out of view
  Ref<ItemList> bars;
  float MinScale = 0.82f, MaxDistance = 150, time = 0.25f;
  Color mark, rest;  // of the points
  FIELDS(HelpIntroImages, BaseComponent, pictures, bars, MinScale, MaxDistance, time, mark, rest)

  std::vector<std::string> images_;
  int index_ = 0, frame_ = 0;
  bool doAni_ = false, swiped_ = false;
  Scope turning_{*this};
  glm::vec2 way_{0};  // of the finger
};

}  // namespace citywalk
