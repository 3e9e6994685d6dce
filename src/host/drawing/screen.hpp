#pragma once
#include "host/drawing/graphic.hpp"

union SDL_Event;

namespace citywalk {

class Canvas;

// But for what rounding leaves of scales that cancel each other out.
inline bool AlikeScales(float a, float b) { return std::abs(a - b) <= 1e-5f * std::abs(b); }

// A graphic as the visitor sees it. All in canvas coordinates: those of the tree's root.
struct SeenGraphic {
  Ref<citywalk::Graphic> Graphic;
  Transform ToCanvas;
  Rect Clip;
  float Alpha;  // of all groups around it
  int Order;    // sorting order
  int Mask;     // its innermost round mask, or -1
  int Kept;     // what it is drawn with as one picture, or -1

  bool Holds(glm::vec2 point) const;  // a tap there
};

// Collects what can be seen of the tree, in the order in which it is drawn, and has it painted. The canvas is
// 750 units wide and at least 1334 high, (0, 0) lies in its middle; a window that is too wide for it keeps
// bars at its sides. Points of the screen are pixels from the canvas's lower left corner.
class Screen {
 public:
  explicit Screen(Node& root);
  ~Screen();

  // Display. Without one nothing is painted; tests live well with that.
  void Open(const citywalk::Painter::Setup& setup);
  void Take(const SDL_Event& event);  // the window's size and contents
  citywalk::Painter* Painter() const { return painter_.get(); }
  bool Hidden() const;  // nobody can see the window
  Color Ground{248, 245, 238};
  unsigned PaintsEach = 1;  // which frames are painted: each tenth where nobody watches

  // Coordinates
  glm::vec2 Size() const { return size_; }  // pixels of the canvas
  float Scale() const { return scale_; }    // pixels for each unit
  glm::vec2 FromWorld(glm::vec3 world) const { return glm::vec2(world) * scale_ + size_ * 0.5f; }
  // The window's points from (0, 0) in its upper left corner to (1, 1)
  glm::vec2 FromWindow(glm::vec2 share) const {
    return (share - 0.5f) * window_ / glm::vec2(scale_, -scale_);
  }
  glm::vec2 ToWindow(glm::vec2 canvas) const { return canvas * glm::vec2(scale_, -scale_) / window_ + 0.5f; }
  glm::vec3 ToWorld(glm::vec2 point) const { return {(point - size_ * 0.5f) / scale_, 0}; }

  void Draw(bool exact = false);  // by the host, each frame
  // In the order in which it is drawn. Backwards it tells what a tap hits.
  const std::vector<SeenGraphic>& Seen();

  // Pictures, at once: new nodes are started and laid out before.
  SharedPicture Capture();
  SharedPicture Capture(const Rect& pixels);
  SharedPicture Capture(Node& node, int width, int height, Color ground);  // only this node and what is below

 private:
  struct RoundMask {
    Rect Area;
    float Radius;
    int Parent;
  };
  struct Place {
    Transform ToCanvas;
    Rect Clip;
    float Alpha = 1;
    int Order = 0, Mask = -1, Kept = -1;
  };
  struct KeptGroup {
    Ref<citywalk::Canvas> Canvas;
    Place Where;
  };
  void fit();
  void measure(Node& node);
  void collect(Node& node, const Place& parent);
  void enclose(Node& node, Place& place);
  void sort(std::size_t first);
  void keepPictures();
  void keepPicture(Canvas& canvas, float scale);
  void paint(const Transform& to_pixels, bool exact);
  void enterMask(int mask, const Transform& to_pixels);

  Node& root_;
  std::unique_ptr<citywalk::Painter> painter_;
  glm::vec2 window_{750, 1334}, size_{750, 1334};
  float scale_ = 1;
  std::vector<SeenGraphic> seen_;
  std::vector<RoundMask> masks_;
  std::vector<KeptGroup> kept_;
  int open_mask_ = -1;
};

}  // namespace citywalk
