/*
 * Brings noted commands onto the surface. runStanding puts back the kept page, or extends it by
 * what this frame and the last have in common; run takes commands in order, sets the clip and
 * passes each on. A mask keeps the four corners of its box before the contents are drawn and lays
 * them over the result afterwards, so each EndMask needs its BeginMask.
 */
#include "host/drawing/painter_parts.hpp"

namespace citywalk {

// Mostly a page stands still while something moves over it: a popup, a toast, a spinner. As far as frames
// begin alike they are kept as one picture. Gives how many commands are done with that.
std::size_t Painter::Parts::runStanding() {
  std::size_t alike = 0, open_masks = 0;
  for (std::size_t i = 0; i < std::min(commands.size(), last.size()) && commands[i] == last[i]; ++i) {
    open_masks += commands[i].Type == Command::Kind::BeginMask;
    open_masks -= commands[i].Type == Command::Kind::EndMask;
    // The common part may end only where no mask is open; otherwise the page would be kept with
    // corners not yet rounded. If frames first differ inside a mask, alike stays at the command
    // before its BeginMask.
    if (open_masks == 0) alike = i + 1;
  }
  std::size_t done = 0;
  // The kept picture is of use only if all of its commands begin this frame too. An empty page
  // matches as well, but leaves done at 0.
  if (page.size() <= commands.size() && std::equal(page.begin(), page.end(), commands.begin()))
    done = page.size();
  if (done > 0) surface->Restore(kept_page);
  if (alike <= done) return done;

  auto more = std::span(commands).subspan(done, alike - done);
  double painted = 0;
  for (const Command& command : more) painted += double(command.To.Width) * command.To.Height;
  // At 750 x 1334 the new commands must cover over 1,500,750 pixels, overlaps counted again. Below
  // that they haven't been drawn yet, and the result leaves them to the caller.
  if (painted < 1.5 * bounds().Width * bounds().Height) return done;  // a bare ground is no page
  run(more);
  // Page and kept_page have to change together, as the list tells what the picture shows.
  surface->Keep(ToSdl(bounds()), kept_page);
  page.assign(commands.begin(), commands.begin() + alike);
  return alike;
}

void Painter::Parts::run(std::span<const Command> commands, glm::ivec2 shift) {
  using Kind = Command::Kind;
  SDL_Renderer* renderer = surface->Renderer();
  // Remembers the clip that was set last, so that a row of commands with the same clip sets it
  // once.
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
        // The surface in memory writes its rows without checking bounds, so the box must be cut to
        // the screen here.
        if (PixelBox seen = Intersection(to, bounds()); !seen.Empty())
          surface->Fill(ToSdl(seen), command.Color);
        break;
      case Kind::BeginMask:
        setClip(bounds());
        keepCorners(to, command.Radius);
        // On the card the corners are kept by switching the render target, and SDL drops the clip
        // with that. The next command has to set its own again.
        current.reset();
        break;
      case Kind::EndMask:
        setClip(bounds());
        restoreCorners();
        current.reset();
        break;
    }
  }
  // A clip left behind would also cut the page that Restore copies back on the card.
  SDL_RenderSetClipRect(renderer, nullptr);
}

void Painter::Parts::keepCorners(const PixelBox& box, float radius) {
  // Corners may not overlap: a box of 100 x 40 with radius 30 gets a side of 20.
  int side = std::min({static_cast<int>(std::lround(radius)), box.Width / 2, box.Height / 2});
  for (int i = 0; i < 4; ++i) {
    bool right = i % 2, lower = i / 2;
    PixelBox place = {right ? box.Right() - side : box.Left, lower ? box.Bottom() - side : box.Top, side,
                      side};
    PixelBox seen = Intersection(place, bounds());
    // Added even when the corner lies off the screen, because restoreCorners takes four away. Its
    // area then stays empty.
    Corner& corner = corners.emplace_back();
    corner.Radius = side;
    // The mask is a square of twice the side, a quarter for each corner. A left corner hanging 5
    // pixels over the screen's edge starts at 5 in it, a right corner at side.
    corner.Left = seen.Left - place.Left + right * side;
    corner.Top = seen.Top - place.Top + lower * side;
    if (!seen.Empty()) surface->Keep(ToSdl(seen), corner.Before);
  }
}

// Takes the four corners on top of the stack, so masks may be nested and the one opened last is
// closed first.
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
  // Only after the loop, since mask refers into this map.
  if (corner_masks.size() > 16) corner_masks.clear();
}

namespace {

// Along one axis, by whole pixels of the picture.
void CutTo(int seen, int& from, int& size, int& to, int& length) {
  double scale = static_cast<double>(length) / size;
  // A picture 100 wide, stretched to 1000 from -300 on a screen of 400, has scale 10: pixels 30 to
  // 70 remain, drawn from 0 to 400. Cutting at whole pixels keeps the scale and the place of each
  // one.
  int first = std::max(0, static_cast<int>(std::floor(-to / scale)));
  int last = std::min(size, static_cast<int>(std::ceil((seen - to) / scale)));
  // Nothing of it is seen; the values stay as they were.
  if (first >= last) return;
  int begin = to + static_cast<int>(std::lround(first * scale));
  length = to + static_cast<int>(std::lround(last * scale)) - begin;
  to = begin;
  from += first;
  size = last - first;
}

}  // namespace

// Without a card a picture is stretched whole, so of a very large one only what is seen goes there.
void Painter::Parts::copy(const Command& command, const PixelBox& to) {
  SDL_Renderer* renderer = surface->Renderer();
  SDL_Rect from = ToSdl(command.From), target = ToSdl(to);
  PixelBox seen = bounds();
  if (!surface->OnCard() && !command.MirrorX && !command.MirrorY && command.Degrees == 0 &&
      1.0 * target.w * target.h > 2.0 * seen.Width * seen.Height) {
    CutTo(seen.Width, from.x, from.w, target.x, target.w);
    CutTo(seen.Height, from.y, from.h, target.y, target.h);
  }
  // Textures keep these settings between calls, so each command sets all of them.
  SDL_SetTextureBlendMode(command.Texture, command.Opaque ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND);
  SDL_SetTextureColorMod(command.Texture, command.Color.R, command.Color.G, command.Color.B);
  SDL_SetTextureAlphaMod(command.Texture, command.Color.A);
  if (command.Degrees == 0 && !command.MirrorX && !command.MirrorY) {
    SDL_RenderCopy(renderer, command.Texture, &from, &target);
    return;
  }
  int flip = (command.MirrorX ? SDL_FLIP_HORIZONTAL : 0) | (command.MirrorY ? SDL_FLIP_VERTICAL : 0);
  SDL_Rect clip;
  // run has just set this clip. The surface in memory writes its pixels itself and has to be told.
  SDL_RenderGetClipRect(renderer, &clip);
  surface->Copy({command.Texture,
                 from,
                 target,
                 command.Degrees,
                 {command.Pivot.x, command.Pivot.y},
                 static_cast<SDL_RendererFlip>(flip),
                 command.Color},
                clip);
}

void Painter::Parts::triangles(const Command& command, glm::ivec2 shift) {
  // A copy, since the command itself must stay unchanged to be compared with the next frame's.
  std::vector<MeshPoint> points = command.Points;
  for (MeshPoint& point : points) point.Position += glm::vec2(shift);
  if (!surface->OnCard()) {
    int width = 0, height = 0;
    SDL_QueryTexture(command.Texture, nullptr, nullptr, &width, &height);
    PixelBox seen = Intersection(Moved(command.Clip, shift.x, shift.y), bounds());
    points = CutLarge(points, seen, std::max(width, height));
  }
  std::vector<SDL_Vertex> corners;
  corners.reserve(points.size());
  for (const MeshPoint& point : points) {
    // Two triangles that make an upright rectangle would lose their picture where they take less than a pixel
    // of it. A hair's breadth keeps SDL from seeing one.
    glm::vec2 at = point.Position;
    if (corners.size() % 3 == 0) at.x += 0.001f;
    auto [r, g, b, a] = command.Color * point.Color;
    corners.push_back({{at.x, at.y}, {r, g, b, a}, {point.Texture.x, point.Texture.y}});
  }
  SDL_SetTextureBlendMode(command.Texture, SDL_BLENDMODE_BLEND);
  // The tint is already in the corners' colors; what copy left on the texture would tint a second
  // time.
  SDL_SetTextureColorMod(command.Texture, 255, 255, 255);
  SDL_SetTextureAlphaMod(command.Texture, 255);
  SDL_RenderGeometry(surface->Renderer(), command.Texture, corners.data(), static_cast<int>(corners.size()),
                     nullptr, 0);
}

}  // namespace citywalk
