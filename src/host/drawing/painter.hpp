#pragma once
#include <functional>

#include "host/drawing/picture_look.hpp"

struct SDL_Window;

namespace citywalk {

// Whole pixels of the screen, counted from its upper left corner.
struct PixelBox {
  int Left = 0, Top = 0, Width = 0, Height = 0;

  int Right() const { return Left + Width; }
  int Bottom() const { return Top + Height; }
  bool Empty() const { return Width <= 0 || Height <= 0; }
  bool operator==(const PixelBox&) const = default;
};
PixelBox Intersection(const PixelBox& a, const PixelBox& b);
PixelBox Union(const PixelBox& a, const PixelBox& b);

// Where a picture stands. Its size is the look's.
struct PixelPlace {
  glm::vec2 Center{0};
  float Degrees = 0;  // clockwise
  bool MirrorX = false, MirrorY = false;
};

// A corner of a triangle. The picture repeats beyond 0..1; (0, 0) is its upper left corner.
struct MeshPoint {
  glm::vec2 Position{0}, Texture{0};
  citywalk::Color Color;
  bool operator==(const MeshPoint&) const = default;
};
// Triangles that stay within one repeat of the picture each: renderers know no others.
std::vector<MeshPoint> CutAtRepeats(std::span<const MeshPoint> triangles);
// SDL's software renderer counts in 32 bits: a triangle's box times four times the picture's longer side has
// to stay below 2^31. Parts that lie outside the window are left out.
std::vector<MeshPoint> CutLarge(std::span<const MeshPoint> triangles, const PixelBox& window, int side);

// An opening in a dimmed screen.
struct PixelHole {
  PixelBox Box;
  float Radius = 0, Softness = 1;
};

// Draws frames in physical pixels: with the graphics card in a window, in memory without a display. Calls are
// noted down first. What a frame has in common with the last one isn't drawn again: not the page under a
// popup, and nothing at all when nothing changed.
class Painter {
 public:
  struct Setup {
    int Width = 750, Height = 1334;
    std::string Title;  // of the window; empty: none
    bool Card = true;   // use the graphics card when there is one
    std::size_t PictureBytes = 64 << 20;
  };
  explicit Painter(const Setup& setup);
  ~Painter();

  int Width() const;
  int Height() const;
  PixelBox Screen() const { return {0, 0, Width(), Height()}; }
  SDL_Window* Window() const;  // null without a display
  bool OnCard() const;
  void Refresh();  // the window lost its contents
  void Reset();    // it has another size, or the graphics card lost the pictures

  const Picture& White() const;  // a single pixel, for shapes of any size

  // One frame
  void Begin(Color ground, bool exact = false);  // exact: moving pictures too are made in their final size
  void SetClip(const PixelBox& clip);
  void Draw(const Picture& picture, const PictureLook& look, const PixelPlace& place, float alpha = 1);
  void DrawPart(const Picture& picture, const PictureLook& look, const PixelPlace& place,
                const PixelBox& part,
                float alpha = 1);  // of the finished picture
  void Draw(const Picture& picture, std::span<const MeshPoint> triangles, Color tint);
  void Fill(const PixelBox& box, Color color);
  void FillRounded(const PixelBox& box, Color color, float radius, float softness = 1);
  void Dim(Color color, std::span<const PixelHole> holes);  // the whole screen; holes may overlap
  void BeginMask(const PixelBox& box, float radius);        // what is drawn until EndMask gets round corners
  void EndMask();
  bool End();  // false when the screen needed no change

  // Pictures of the screen
  SharedPicture Capture(const PixelBox& box);  // as the last frame left it
  SharedPicture Render(int width, int height, Color ground, const std::function<void()>& draw);

 private:
  struct Parts;
  struct Command;
  std::unique_ptr<Parts> parts_;
};

}  // namespace citywalk
