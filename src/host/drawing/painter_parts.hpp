#pragma once
// What only the painter's own sources know.
#include "host/drawing/painter.hpp"
#include "host/drawing/painter_surface.hpp"
#include "host/drawing/picture_cache.hpp"

namespace citywalk {

inline SDL_Rect ToSdl(const PixelBox& box) { return {box.Left, box.Top, box.Width, box.Height}; }
inline PixelBox Moved(PixelBox box, int x, int y) {
  return {box.Left + x, box.Top + y, box.Width, box.Height};
}

struct WindowEnd {
  void operator()(SDL_Window* window) const {
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
  }
};
using OwnedWindow = std::unique_ptr<SDL_Window, WindowEnd>;

// One call to the painter, noted down.
struct Painter::Command {
  enum class Kind : std::uint8_t { Copy, Triangles, Fill, BeginMask, EndMask };
  Kind Type;
  bool Opaque = false, MirrorX = false, MirrorY = false;
  Color Color;
  PixelBox Clip, From, To;
  float Degrees = 0, Radius = 0;
  glm::vec2 Pivot{0};
  std::uint64_t Pixels = 0;  // tells the texture's contents apart
  SDL_Texture* Texture = nullptr;
  std::vector<MeshPoint> Points;

  bool operator==(const Command&) const = default;
};

struct Painter::Parts {
  explicit Parts(const Setup& setup) : setup(setup), window(OpenWindow(setup)) { reset(); }
  static OwnedWindow OpenWindow(const Setup& setup);

  void reset();  // after the window or the graphics card has changed
  PixelBox bounds() const { return {0, 0, surface->Width(), surface->Height()}; }

  Command& add(Command::Kind type, const PixelBox& to) {
    commands.push_back({.Type = type, .Clip = clip, .To = to});
    return commands.back();
  }

  // A part of a shape along one axis: where it begins in its small picture and in the whole.
  struct Piece {
    int From, To, Length;
    bool Repeats = false;
  };
  void addShape(PictureLook look, const PixelBox& part, glm::ivec2 corner, std::uint8_t alpha);
  void addCopies(const FinishedPicture& finished, const PixelBox& part, glm::ivec2 corner, Color mix);
  void addStretched(const FinishedPicture& finished, const PixelBox& part, const PictureLook& look,
                    const PixelPlace& place, Color mix);

  // What has been noted down comes to the surface, moved by some pixels.
  void run(std::span<const Command> commands, glm::ivec2 shift = {0, 0});
  std::size_t runStanding();
  void copy(const Command& command, const PixelBox& to);
  void triangles(const Command& command, glm::ivec2 shift);
  void keepCorners(const PixelBox& box, float radius);
  void restoreCorners();

  const Setup setup;
  OwnedWindow window;
  std::unique_ptr<PainterSurface> surface;
  std::optional<PictureCache> pictures;
  const Picture white{1, 1, Color()};

  std::vector<Command> commands;  // of the frame that is being noted down
  PixelBox extent, clip;

  std::vector<Command> last;  // what the screen shows
  std::vector<Command> page;  // its beginning, as far as it is kept as one picture
  PainterSurface::Kept kept_page;

  struct Corner {
    PainterSurface::Kept Before;
    int Radius, Left, Top;  // its place in the mask
  };
  std::vector<Corner> corners;  // four for each open mask
  std::map<int, FinishedPixels> corner_masks;
};

}  // namespace citywalk
