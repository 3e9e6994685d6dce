#include "host/painter.hpp"

#include "host/painter_surface.hpp"
#include "host/picture_cache.hpp"

namespace citywalk {
namespace {

SDL_Rect ToSdl(const PixelBox& box) { return {box.Left, box.Top, box.Width, box.Height}; }
PixelBox FromSdl(const SDL_Rect& rect) { return {rect.x, rect.y, rect.w, rect.h}; }
PixelBox Moved(PixelBox box, int x, int y) { return {box.Left + x, box.Top + y, box.Width, box.Height}; }

PixelBox Grown(PixelBox box, int by) {
  return {box.Left - by, box.Top - by, box.Width + 2 * by, box.Height + 2 * by};
}

std::uint8_t ToByte(float share) {
  return static_cast<std::uint8_t>(std::clamp(share, 0.0f, 1.0f) * 255 + 0.5f);
}

struct WindowEnd {
  void operator()(SDL_Window* window) const {
    SDL_DestroyWindow(window);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
  }
};
using OwnedWindow = std::unique_ptr<SDL_Window, WindowEnd>;

OwnedWindow OpenWindow(const Painter::Setup& setup) {
  if (setup.Title.empty()) return nullptr;
  SDL_Window* window = nullptr;
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0)
    window = SDL_CreateWindow(setup.Title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                              setup.Width, setup.Height, SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  if (!window) throw std::runtime_error(fmt::format("can't open a window: {}", SDL_GetError()));
  return OwnedWindow(window);
}

}  // namespace

PixelBox Intersection(const PixelBox& a, const PixelBox& b) {
  int left = std::max(a.Left, b.Left), top = std::max(a.Top, b.Top);
  return {left, top, std::max(std::min(a.Right(), b.Right()) - left, 0),
          std::max(std::min(a.Bottom(), b.Bottom()) - top, 0)};
}

PixelBox Union(const PixelBox& a, const PixelBox& b) {
  int left = std::min(a.Left, b.Left), top = std::min(a.Top, b.Top);
  return {left, top, std::max(a.Right(), b.Right()) - left, std::max(a.Bottom(), b.Bottom()) - top};
}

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

  void reset() {
    commands.clear();
    last.clear();
    page.clear();
    kept_page = {};
    pictures.reset();
    surface.reset();
    surface = PainterSurface::Make(window.get(), setup.Width, setup.Height, setup.Card);
    pictures.emplace(surface->Renderer(), surface->OnCard(), setup.PictureBytes);
    extent = clip = bounds();
  }
  PixelBox bounds() const { return {0, 0, surface->Width(), surface->Height()}; }

  Command& add(Command::Kind type, const PixelBox& to) {
    commands.push_back({.Type = type, .Clip = clip, .To = to});
    return commands.back();
  }

  void endPage() {
    if (masks == 0) page_end = commands.size();
  }

  void addCopies(const FinishedPicture& finished, const PixelBox& part, glm::ivec2 corner, Color mix);
  void addStretched(const FinishedPicture& finished, const PixelBox& part, const PictureLook& look,
                    const PixelPlace& place, Color mix);

  // What has been noted down comes to the surface, moved by some pixels.
  void run(std::span<const Command> commands, glm::ivec2 shift = {0, 0});
  std::size_t runPage();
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
  int masks = 0;
  std::size_t page_end = 0;  // what comes before lies under a dimming

  std::vector<Command> last;  // what the screen shows
  std::vector<Command> page;  // what kept_page shows
  PainterSurface::Kept kept_page;

  struct Corner {
    PainterSurface::Kept Before;
    int Radius, Left, Top;  // its place in the mask
  };
  std::vector<Corner> corners;  // four for each open mask
  std::map<int, FinishedPixels> corner_masks;
};

Painter::Painter(const Setup& setup) : parts_(std::make_unique<Parts>(setup)) {}
Painter::~Painter() = default;

int Painter::Width() const { return parts_->extent.Width; }
int Painter::Height() const { return parts_->extent.Height; }
SDL_Window* Painter::Window() const { return parts_->window.get(); }
const Picture& Painter::White() const { return parts_->white; }
void Painter::Refresh() { parts_->last.clear(); }
void Painter::Reset() { parts_->reset(); }

void Painter::Begin(Color ground, bool exact) {
  parts_->pictures->Exact = exact;
  parts_->commands.clear();
  SetClip(Screen());
  Fill(Screen(), ground);
  parts_->page_end = 0;
}

void Painter::SetClip(const PixelBox& clip) { parts_->clip = Intersection(clip, Screen()); }

void Painter::Draw(const Picture& picture, const PictureLook& look, const PixelPlace& place, float alpha) {
  DrawPart(picture, look, place, {0, 0, look.Width, look.Height}, alpha);
}

void Painter::DrawPart(const Picture& picture, const PictureLook& wanted, const PixelPlace& place,
                       const PixelBox& wanted_part, float alpha) {
  PictureLook look = wanted;
  PixelBox part = wanted_part;
  if (place.Degrees != 0) {
    look.Rim = true;
    look.Width += 2;
    look.Height += 2;
    part = {part.Left, part.Top, part.Width + 2, part.Height + 2};
  }
  glm::ivec2 corner = glm::floor(place.Center - glm::vec2(look.Width, look.Height) * 0.5f + 0.5f);
  PixelBox reach = {corner.x, corner.y, look.Width, look.Height};
  if (place.Degrees != 0) reach = Grown(reach, std::max(look.Width, look.Height));
  if (Intersection(reach, parts_->clip).Empty() || part.Empty() || ToByte(alpha) == 0 || look.Tint.A == 0)
    return;

  auto [finished, mix] = parts_->pictures->Choose(picture, look, ToByte(alpha));
  bool same_size = finished->Look.Width == look.Width && finished->Look.Height == look.Height;
  if (same_size && place.Degrees == 0 && !place.MirrorX && !place.MirrorY)
    parts_->addCopies(*finished, part, corner, mix);
  else
    parts_->addStretched(*finished, part, look, place, mix);
}

void Painter::Parts::addCopies(const FinishedPicture& finished, const PixelBox& part, glm::ivec2 corner,
                               Color mix) {
  for (auto& piece : finished.Parts) {
    PixelBox from = Intersection(FromSdl(piece.Area), part), to = Moved(from, corner.x, corner.y);
    if (Intersection(to, clip).Empty()) continue;
    Command& command = add(Command::Kind::Copy, to);
    command.From = from;
    command.Opaque = piece.Opaque && mix.A == 255;
    command.Color = mix;
    command.Pixels = finished.Id;
    command.Texture = finished.Texture;
  }
}

void Painter::Parts::addStretched(const FinishedPicture& finished, const PixelBox& part,
                                  const PictureLook& look, const PixelPlace& place, Color mix) {
  glm::vec2 size(look.Width, look.Height), made(finished.Look.Width, finished.Look.Height);
  auto scaled = [&](int x, int y) { return glm::ivec2(glm::round(glm::vec2(x, y) * made / size)); };
  glm::ivec2 low = scaled(part.Left, part.Top), high = scaled(part.Right(), part.Bottom());
  PixelBox to = part;
  if (place.MirrorX) to.Left = look.Width - part.Right();
  if (place.MirrorY) to.Top = look.Height - part.Bottom();
  glm::ivec2 corner = glm::floor(place.Center - size * 0.5f + 0.5f);

  Command& command = add(Command::Kind::Copy, Moved(to, corner.x, corner.y));
  command.From = {low.x, low.y, std::max(high.x - low.x, 1), std::max(high.y - low.y, 1)};
  command.Opaque =
      place.Degrees == 0 && finished.Parts.size() == 1 && finished.Parts[0].Opaque && mix.A == 255;
  command.Color = mix;
  command.Degrees = place.Degrees;
  command.Pivot = size * 0.5f - glm::vec2(to.Left, to.Top);
  command.MirrorX = place.MirrorX;
  command.MirrorY = place.MirrorY;
  command.Pixels = finished.Id;
  command.Texture = finished.Texture;
}

void Painter::Draw(const Picture& picture, std::span<const MeshPoint> triangles, Color tint) {
  if (triangles.empty() || tint.A == 0) return;
  PictureLook look{.Width = picture.Width(), .Height = picture.Height()};
  const FinishedPicture* finished = parts_->pictures->Choose(picture, look).Picture;
  Command& command = parts_->add(Command::Kind::Triangles, {});
  command.Color = tint;
  command.Pixels = finished->Id;
  command.Texture = finished->Texture;
  command.Points.assign(triangles.begin(), triangles.end());
}

void Painter::Fill(const PixelBox& box, Color color) {
  PixelBox seen = Intersection(box, parts_->clip);
  if (seen.Empty() || color.A == 0) return;
  if (color.A < 255 && seen == Screen()) parts_->endPage();
  parts_->add(Command::Kind::Fill, seen).Color = color;
}

void Painter::FillRounded(const PixelBox& box, Color color, float radius, float softness) {
  if (radius <= 0 && softness <= 1) return Fill(box, color);
  PictureLook look{
      .Width = box.Width, .Height = box.Height, .Tint = color, .Radius = radius, .Softness = softness};
  Draw(parts_->white, look, {.Center = {box.Left + box.Width * 0.5f, box.Top + box.Height * 0.5f}});
}

void Painter::Dim(Color color, std::span<const PixelHole> holes) {
  parts_->endPage();
  std::vector<PixelHole> apart;
  for (PixelHole hole : holes) {
    hole.Box = Intersection(hole.Box, Screen());
    if (hole.Box.Empty()) continue;
    for (std::size_t i = 0; i < apart.size();) {
      if (Intersection(apart[i].Box, hole.Box).Empty()) {
        ++i;
        continue;
      }
      hole.Box = Union(apart[i].Box, hole.Box);
      apart.erase(apart.begin() + i);
      i = 0;
    }
    apart.push_back(hole);
  }

  std::vector<int> edges = {0, Height()};
  for (auto& hole : apart) edges.insert(edges.end(), {hole.Box.Top, hole.Box.Bottom()});
  std::ranges::sort(edges);
  std::ranges::sort(apart, {}, [](auto& hole) { return hole.Box.Left; });
  for (std::size_t i = 1; i < edges.size(); ++i) {
    int top = edges[i - 1], height = edges[i] - top, left = 0;
    for (auto& hole : apart) {
      if (hole.Box.Top > top || hole.Box.Bottom() <= top) continue;
      Fill({left, top, hole.Box.Left - left, height}, color);
      left = hole.Box.Right();
    }
    Fill({left, top, Width() - left, height}, color);
  }
  for (auto& [box, radius, softness] : apart) {
    PictureLook look{.Width = box.Width,
                     .Height = box.Height,
                     .Tint = color,
                     .Radius = radius,
                     .Softness = softness,
                     .Hole = true};
    Draw(parts_->white, look, {.Center = {box.Left + box.Width * 0.5f, box.Top + box.Height * 0.5f}});
  }
}

void Painter::BeginMask(const PixelBox& box, float radius) {
  ++parts_->masks;
  parts_->add(Command::Kind::BeginMask, box).Radius = radius;
}

void Painter::EndMask() {
  --parts_->masks;
  parts_->add(Command::Kind::EndMask, {});
}

bool Painter::End() {
  Parts& p = *parts_;
  bool changed = p.commands != p.last;
  if (changed) {
    p.run(std::span(p.commands).subspan(p.runPage()));
    p.surface->Show();
    p.last = std::move(p.commands);
  }
  p.pictures->NextFrame();
  return changed;
}

// Under a dimming lies a page that mostly stands still. Once it does, it is kept as one picture.
std::size_t Painter::Parts::runPage() {
  auto under = std::span(commands).first(page_end);
  if (under.empty() || !std::ranges::equal(under, std::span(last).first(std::min(page_end, last.size())))) {
    page.clear();
    kept_page = {};
    return 0;
  }
  if (std::ranges::equal(under, page)) {
    surface->Restore(kept_page);
  } else {
    run(under);
    kept_page = surface->Keep(ToSdl(bounds()));
    page.assign(under.begin(), under.end());
  }
  return page_end;
}

SharedPicture Painter::Capture(const PixelBox& box) {
  PixelBox seen = Intersection(box, parts_->bounds());
  auto picture = std::make_shared<Picture>(box.Width, box.Height, Color{0, 0, 0});
  if (seen.Empty()) return picture;
  std::uint32_t* corner = picture->Row(box.Bottom() - 1 - seen.Top).data() + seen.Left - box.Left;
  parts_->surface->Read(ToSdl(seen), corner, box.Width);
  return picture;
}

// Drawn on the screen's own surface, piece by piece where it is larger, and never shown.
SharedPicture Painter::Render(int width, int height, Color ground, const std::function<void()>& draw) {
  Parts& p = *parts_;
  auto commands = std::exchange(p.commands, {});
  auto clip = std::exchange(p.clip, {});
  auto masks = std::exchange(p.masks, 0);
  p.extent = {0, 0, width, height};
  Begin(ground, true);
  draw();
  std::swap(commands, p.commands);
  p.clip = clip;
  p.masks = masks;
  p.extent = p.bounds();

  auto before = p.surface->Keep(ToSdl(p.bounds()));
  auto picture = std::make_shared<Picture>(width, height);
  for (int top = 0; top < height; top += p.bounds().Height)
    for (int left = 0; left < width; left += p.bounds().Width) {
      p.run(commands, {-left, -top});
      PixelBox part = Intersection({left, top, p.bounds().Width, p.bounds().Height}, {0, 0, width, height});
      p.surface->Read({0, 0, part.Width, part.Height}, picture->Row(height - 1 - top).data() + left, width);
    }
  p.surface->Restore(before);
  return picture;
}

void Painter::Parts::run(std::span<const Command> commands, glm::ivec2 shift) {
  using Kind = Command::Kind;
  SDL_Renderer* renderer = surface->Renderer();
  std::optional<PixelBox> current;  // clip of the renderer
  auto setClip = [&](const PixelBox& wanted) {
    if (current == wanted) return;
    SDL_Rect rect = ToSdl(wanted);
    SDL_RenderSetClipRect(renderer, &rect);
    current = wanted;
  };
  for (const Command& command : commands) {
    PixelBox to = Moved(command.To, shift.x, shift.y);
    PixelBox clip = Intersection(Moved(command.Clip, shift.x, shift.y), bounds());
    switch (command.Type) {
      case Kind::Copy:
        setClip(clip);
        copy(command, to);
        break;
      case Kind::Triangles:
        setClip(clip);
        triangles(command, shift);
        break;
      case Kind::Fill:
        setClip(bounds());
        if (PixelBox seen = Intersection(to, bounds()); !seen.Empty())
          surface->Fill(ToSdl(seen), command.Color);
        break;
      case Kind::BeginMask:
        setClip(bounds());
        keepCorners(to, command.Radius);
        current.reset();
        break;
      case Kind::EndMask:
        setClip(bounds());
        restoreCorners();
        current.reset();
        break;
    }
  }
  SDL_RenderSetClipRect(renderer, nullptr);
}

void Painter::Parts::keepCorners(const PixelBox& box, float radius) {
  int side = std::min({static_cast<int>(std::lround(radius)), box.Width / 2, box.Height / 2});
  for (int i = 0; i < 4; ++i) {
    bool right = i % 2, lower = i / 2;
    PixelBox corner = {right ? box.Right() - side : box.Left, lower ? box.Bottom() - side : box.Top, side,
                       side};
    PixelBox seen = Intersection(corner, bounds());
    corners.push_back({seen.Empty() ? PainterSurface::Kept() : surface->Keep(ToSdl(seen)), side,
                       seen.Left - corner.Left + right * side, seen.Top - corner.Top + lower * side});
  }
}

void Painter::Parts::restoreCorners() {
  int side = corners.back().Radius;
  FinishedPixels& mask = corner_masks[side];
  if (mask.Argb.empty() && side > 0)
    mask = FinishPicture(white, {.Width = 2 * side, .Height = 2 * side, .Radius = float(side), .Hole = true});
  for (int i = 0; i < 4; ++i) {
    Corner corner = std::move(corners.back());
    corners.pop_back();
    PainterSurface::Mask shares{mask, corner.Left, corner.Top};
    if (corner.Before.Area.w > 0) surface->Restore(corner.Before, &shares);
  }
  if (corner_masks.size() > 16) corner_masks.clear();
}

void Painter::Parts::copy(const Command& command, const PixelBox& to) {
  SDL_Renderer* renderer = surface->Renderer();
  SDL_Rect from = ToSdl(command.From), target = ToSdl(to);
  SDL_SetTextureBlendMode(command.Texture, command.Opaque ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND);
  SDL_SetTextureColorMod(command.Texture, command.Color.R, command.Color.G, command.Color.B);
  SDL_SetTextureAlphaMod(command.Texture, command.Color.A);
  if (command.Degrees == 0 && !command.MirrorX && !command.MirrorY) {
    SDL_RenderCopy(renderer, command.Texture, &from, &target);
    return;
  }
  int flip = (command.MirrorX ? SDL_FLIP_HORIZONTAL : 0) | (command.MirrorY ? SDL_FLIP_VERTICAL : 0);
  SDL_FRect place = {float(to.Left), float(to.Top), float(to.Width), float(to.Height)};
  SDL_FPoint pivot = {command.Pivot.x, command.Pivot.y};
  SDL_RenderCopyExF(renderer, command.Texture, &from, &place, command.Degrees, &pivot,
                    static_cast<SDL_RendererFlip>(flip));
}

void Painter::Parts::triangles(const Command& command, glm::ivec2 shift) {
  std::vector<SDL_Vertex> corners;
  corners.reserve(command.Points.size());
  SDL_Color color = {command.Color.R, command.Color.G, command.Color.B, command.Color.A};
  for (const MeshPoint& point : command.Points) {
    glm::vec2 at = point.Position + glm::vec2(shift);
    corners.push_back({{at.x, at.y}, color, {point.Texture.x, point.Texture.y}});
  }
  SDL_SetTextureBlendMode(command.Texture, SDL_BLENDMODE_BLEND);
  SDL_SetTextureColorMod(command.Texture, 255, 255, 255);
  SDL_SetTextureAlphaMod(command.Texture, 255);
  SDL_RenderGeometry(surface->Renderer(), command.Texture, corners.data(), static_cast<int>(corners.size()),
                     nullptr, 0);
}

}  // namespace citywalk
