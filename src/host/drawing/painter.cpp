#include "host/drawing/painter.hpp"

#include "host/drawing/painter_parts.hpp"

namespace citywalk {
namespace {

PixelBox FromSdl(const SDL_Rect& rect) { return {rect.x, rect.y, rect.w, rect.h}; }

PixelBox Grown(PixelBox box, int by) {
  return {box.Left - by, box.Top - by, box.Width + 2 * by, box.Height + 2 * by};
}

std::uint8_t ToByte(float share) {
  return static_cast<std::uint8_t>(std::clamp(share, 0.0f, 1.0f) * 255 + 0.5f);
}

// From left to right. Holes that touch become one.
std::vector<PixelHole> Apart(std::span<const PixelHole> holes) {
  std::vector<PixelHole> apart;
  for (PixelHole hole : holes) {
    if (hole.Box.Empty()) continue;
    auto touches = [&](auto& other) { return !Intersection(other.Box, hole.Box).Empty(); };
    for (auto found = apart.begin(); (found = std::ranges::find_if(apart, touches)) != apart.end();) {
      hole.Box = Union(found->Box, hole.Box);
      apart.erase(found);
    }
    apart.push_back(hole);
  }
  std::ranges::sort(apart, {}, [](auto& hole) { return hole.Box.Left; });
  return apart;
}

float TwiceTheArea(glm::vec2 a, glm::vec2 b, glm::vec2 c) {
  return std::abs((b.x - a.x) * (c.y - a.y) - (c.x - a.x) * (b.y - a.y));
}

// The share of a picture's size that its triangles have pixels for. More would only make it rough.
float EnoughDetail(const Picture& picture, std::span<const MeshPoint> triangles) {
  float most = 0, pixels = static_cast<float>(picture.Width() * picture.Height());
  for (std::size_t i = 0; i + 3 <= triangles.size(); i += 3) {
    const MeshPoint &a = triangles[i], &b = triangles[i + 1], &c = triangles[i + 2];
    float drawn = TwiceTheArea(a.Texture, b.Texture, c.Texture) * pixels;
    if (drawn > 0) most = std::max(most, TwiceTheArea(a.Position, b.Position, c.Position) / drawn);
  }
  return most > 0 && most < 1 ? std::exp2(std::ceil(std::log2(most)) / 2) : 1;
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

// A display that is too small gets a smaller window of the same shape.
OwnedWindow Painter::Parts::OpenWindow(const Setup& setup) {
  if (setup.Title.empty()) return nullptr;
  SDL_Window* window = nullptr;
  if (SDL_InitSubSystem(SDL_INIT_VIDEO) == 0) {
    SDL_Rect room;
    float scale = 1;
    if (SDL_GetDisplayUsableBounds(0, &room) == 0)
      scale = std::min({1.0f, 0.94f * room.w / setup.Width, 0.94f * room.h / setup.Height});
    window = SDL_CreateWindow(setup.Title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                              static_cast<int>(setup.Width * scale), static_cast<int>(setup.Height * scale),
                              SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI);
  }
  if (!window) throw std::runtime_error(fmt::format("can't open a window: {}", SDL_GetError()));
  return OwnedWindow(window);
}

void Painter::Parts::reset() {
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

Painter::Painter(const Setup& setup) : parts_(std::make_unique<Parts>(setup)) {}
Painter::~Painter() = default;

int Painter::Width() const { return parts_->extent.Width; }
int Painter::Height() const { return parts_->extent.Height; }
SDL_Window* Painter::Window() const { return parts_->window.get(); }
const Picture& Painter::White() const { return parts_->white; }
bool Painter::OnCard() const { return parts_->surface->OnCard(); }
void Painter::Refresh() { parts_->last.clear(); }
void Painter::Reset() { parts_->reset(); }

void Painter::Begin(Color ground, bool exact) {
  parts_->pictures->Exact = exact;
  parts_->commands.clear();
  SetClip(Screen());
  Fill(Screen(), ground);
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

  bool shape = &picture == &parts_->white && place.Degrees == 0 && look.Sweep >= 1 && look.Dissolved <= 0 &&
               !look.Grey;
  if (shape) return parts_->addShape(look, part, corner, ToByte(alpha));

  auto [finished, mix] = parts_->pictures->Choose(picture, look, ToByte(alpha));
  if (!finished) return;
  bool same_size = finished->Look.Width == look.Width && finished->Look.Height == look.Height;
  if (same_size && place.Degrees == 0 && !place.MirrorX && !place.MirrorY)
    parts_->addCopies(*finished, part, corner, mix);
  else
    parts_->addStretched(*finished, part, look, place, mix);
}

// A card, a shadow or the rim of a hole. Its corners are small pictures that serve every size; between them
// stand plain fills, or pieces of a shadow's edge.
void Painter::Parts::addShape(PictureLook look, const PixelBox& part, glm::ivec2 corner, std::uint8_t alpha) {
  constexpr int kPiece = 128;
  look.Tint.A = static_cast<std::uint8_t>(look.Tint.A * alpha / 255);
  look.Radius = std::clamp(look.Radius, 0.0f, std::min(look.Width, look.Height) * 0.5f);
  bool soft = look.Softness > 1;
  int band = static_cast<int>(std::ceil(look.Radius + look.Softness)) + 1, middle = soft ? kPiece : 0;
  PictureLook small = look;
  auto piecesOf = [&](int& side, int whole) {
    std::vector<Piece> pieces;
    if (whole <= 2 * band + middle) return std::vector{Piece{0, 0, whole}};
    side = 2 * band + middle;
    pieces.push_back({0, 0, band});
    for (int at = band; at < whole - band; at += soft ? middle : whole)
      pieces.push_back({band, at, std::min(whole - band - at, soft ? middle : whole), true});
    pieces.push_back({side - band, whole - band, band});
    return pieces;
  };
  auto columns = piecesOf(small.Width, look.Width), rows = piecesOf(small.Height, look.Height);
  auto [finished, mix] = pictures->Choose(white, small);
  for (const Piece& row : rows)
    for (const Piece& column : columns) {
      PixelBox to = Intersection({column.To, row.To, column.Length, row.Length}, part);
      bool inside = row.Repeats && column.Repeats,
           plain = inside || (!soft && (row.Repeats || column.Repeats));
      if (!plain) {
        PixelBox from = Moved(to, column.From - column.To, row.From - row.To);
        addCopies(*finished, from, corner - glm::ivec2(column.From - column.To, row.From - row.To), mix);
      } else if (PixelBox seen = Intersection(Moved(to, corner.x, corner.y), clip);
                 !soft && !look.Hole && !seen.Empty()) {
        add(Command::Kind::Fill, seen).Color = look.Tint;
      }
    }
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
  float detail = EnoughDetail(picture, triangles);
  auto part = [&](int pixels) { return static_cast<int>(std::ceil(static_cast<float>(pixels) * detail)); };
  PictureLook look{.Width = part(picture.Width()), .Height = part(picture.Height())};
  const FinishedPicture* finished = parts_->pictures->Choose(picture, look).Picture;
  if (!finished) return;
  Command& command = parts_->add(Command::Kind::Triangles, {});
  command.Color = tint;
  command.Pixels = finished->Id;
  command.Texture = finished->Texture;
  command.Points.assign(triangles.begin(), triangles.end());
}

void Painter::Fill(const PixelBox& box, Color color) {
  PixelBox seen = Intersection(box, parts_->clip);
  if (seen.Empty() || color.A == 0) return;
  parts_->add(Command::Kind::Fill, seen).Color = color;
}

void Painter::FillRounded(const PixelBox& box, Color color, float radius, float softness) {
  if (radius <= 0 && softness <= 1) return Fill(box, color);
  PictureLook look{
      .Width = box.Width, .Height = box.Height, .Tint = color, .Radius = radius, .Softness = softness};
  Draw(parts_->white, look, {.Center = {box.Left + box.Width * 0.5f, box.Top + box.Height * 0.5f}});
}

void Painter::Dim(Color color, std::span<const PixelHole> holes) {
  auto apart = Apart(holes);
  std::vector<int> edges = {0, Height()};
  for (auto& hole : apart) edges.insert(edges.end(), {hole.Box.Top, hole.Box.Bottom()});
  std::ranges::sort(edges);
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
    PictureLook look{.Width = box.Width, .Height = box.Height, .Tint = color};
    look.Radius = radius;
    look.Softness = softness;
    look.Hole = true;
    Draw(parts_->white, look, {.Center = {box.Left + box.Width * 0.5f, box.Top + box.Height * 0.5f}});
  }
}

void Painter::BeginMask(const PixelBox& box, float radius) {
  parts_->add(Command::Kind::BeginMask, box).Radius = radius;
}

void Painter::EndMask() { parts_->add(Command::Kind::EndMask, {}); }

bool Painter::End() {
  Parts& p = *parts_;
  bool changed = p.commands != p.last;
  if (changed) {
    p.run(std::span(p.commands).subspan(p.runStanding()));
    p.surface->Show();
    p.last = std::move(p.commands);
  }
  p.pictures->NextFrame();
  return changed;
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
  bool exact = p.pictures->Exact;
  p.extent = {0, 0, width, height};
  Begin(ground, true);
  draw();
  std::swap(commands, p.commands);
  p.clip = clip;
  p.pictures->Exact = exact;
  p.extent = p.bounds();

  // What it covers is kept, or the next frame paints everything anew.
  PixelBox covered = Intersection(p.bounds(), {0, 0, width, height});
  bool all = covered.Width == p.bounds().Width && covered.Height == p.bounds().Height;
  PainterSurface::Kept before;
  all ? Refresh() : p.surface->Keep(ToSdl(covered), before);
  auto picture = std::make_shared<Picture>(width, height);
  for (int top = 0; top < height; top += p.bounds().Height)
    for (int left = 0; left < width; left += p.bounds().Width) {
      p.run(commands, {-left, -top});
      PixelBox part = Intersection({left, top, p.bounds().Width, p.bounds().Height}, {0, 0, width, height});
      p.surface->Read({0, 0, part.Width, part.Height}, picture->Row(height - 1 - top).data() + left, width);
    }
  if (!all) p.surface->Restore(before);
  return picture;
}

}  // namespace citywalk
