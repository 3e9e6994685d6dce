/*
 * Two surfaces for the painter. MemorySurface shares one pixel buffer between SDL's software
 * renderer and its own loops, so each loop first flushes what SDL still has queued. CardSurface
 * draws to a canvas texture that outlives the frame, and whatever switches the render target has
 * to switch back to it. On both, Keep saves an area and Restore puts it back, whole or by the
 * shares in a mask's alpha. Make chooses between them and falls back to memory when no renderer
 * comes up for the card.
 */
#include "host/drawing/painter_surface.hpp"

#include <numbers>

namespace citywalk {
namespace {

[[noreturn]] void Fail(const char* what) {
  throw std::runtime_error(fmt::format("{}: {}", what, SDL_GetError()));
}

// All four channels; the share is of 256.
std::uint32_t Between(std::uint32_t a, std::uint32_t b, std::uint32_t share) {
  constexpr std::uint32_t kEven = 0xFF00FF;
  std::uint32_t rest = 256 - share;
  // The second half is shifted down before the multiplication, which brings it back to its place,
  // so it needs only the mask.
  return (((a & kEven) * rest + (b & kEven) * share) >> 8 & kEven) |
         (((a >> 8 & kEven) * rest + (b >> 8 & kEven) * share) & ~kEven);
}

// The whole numbers between which a + b * x lies in [0, size), as far as they lie in [from, to).
void Narrow(double a, double b, double size, int& from, int& to) {
  // The value hardly changes along the row, so it's wholly in or wholly out, and dividing by b
  // would give nothing of use.
  if (std::abs(b) < 1e-9) {
    if (a < 0 || a >= size) to = from;
    return;
  }
  double first = -a / b, last = (size - a) / b;
  if (first > last) std::swap(first, last);
  // With a = -3, b = 0.5 and size 10 this gives 6 to 26. The clamp comes before the conversion,
  // because a small b makes numbers too large for an int.
  from = static_cast<int>(std::clamp(std::ceil(first), double(from), double(to)));
  to = static_cast<int>(std::clamp(std::ceil(last), double(from), double(to)));
}

// SDL's software renderer, except where plain loops are ten times as fast.
class MemorySurface final : public PainterSurface {
 public:
  // The window isn't owned and may be null; then the pixels only stay in memory.
  MemorySurface(SDL_Window* window, int width, int height) : window_(window) {
    width_ = width;
    height_ = height;
    // Without alpha, like opaque pictures: SDL stretches only onto its own kind without a detour.
    surface_ = SDL_CreateRGBSurfaceWithFormat(0, width, height, 32, SDL_PIXELFORMAT_RGB888);
    renderer_ = surface_ ? SDL_CreateSoftwareRenderer(surface_) : nullptr;
    if (!renderer_) Fail("no memory to draw in");
  }
  ~MemorySurface() override {
    // The renderer draws into the surface and so has to go first.
    SDL_DestroyRenderer(renderer_);
    SDL_FreeSurface(surface_);
  }
  bool OnCard() const override { return false; }

  void Fill(const SDL_Rect& area, Color color) override {
    // SDL collects its calls. Without the flush, earlier ones could land on top of what is written
    // here.
    SDL_RenderFlush(renderer_);
    std::uint32_t solid = 0xFF000000u | color.R << 16 | color.G << 8 | color.B;
    for (int y = 0; y < area.h; ++y) {
      std::uint32_t* row = rowAt(area.x, area.y + y);
      if (color.A == 255)
        std::fill_n(row, area.w, solid);
      else
        mix(row, area.w, solid, color.A);
    }
  }

  // SDL would turn a copy of the picture and then mix it.
  void Copy(const Turned& turned, const SDL_Rect& clip) override {
    SDL_RenderFlush(renderer_);
    void* texture = nullptr;
    int pitch = 0;
    if (SDL_LockTexture(turned.Texture, &turned.From, &texture, &pitch) != 0) return;
    const auto* pixels = static_cast<const std::uint32_t*>(texture);
    const auto& [from, to] = std::tie(turned.From, turned.To);
    double radians = turned.Degrees * std::numbers::pi / 180, cos = std::cos(radians),
           sin = std::sin(radians);
    // Texture pixels for each screen pixel. Mirrored, the step is negative and starts from the far
    // end: 10 pixels on 20 go from 10 down by 0.5.
    double across = double(from.w) / to.w, down = double(from.h) / to.h;
    if (turned.Flip & SDL_FLIP_HORIZONTAL) across = -across;
    if (turned.Flip & SDL_FLIP_VERTICAL) down = -down;
    auto [red, green, blue, alpha] = turned.Mix;
    bool plain = turned.Mix == Color();

    for (int y = clip.y; y < clip.y + clip.h; ++y) {
      // Where the row's first pixel lies in the texture's part, and each next one
      double x_away = 0.5 - to.x - turned.Pivot.x, y_away = y + 0.5 - to.y - turned.Pivot.y;
      // Goes backwards, from the screen to the texture, by turning the pixel's centre back around
      // the pivot. So each screen pixel gets its value once and no gaps appear. Both coordinates
      // change evenly along a row, which leaves two additions for each pixel.
      double u = (cos * x_away + sin * y_away + turned.Pivot.x) * across + (across < 0 ? from.w : 0);
      double v = (cos * y_away - sin * x_away + turned.Pivot.y) * down + (down < 0 ? from.h : 0);
      double u_step = cos * across, v_step = -sin * down;
      int first = clip.x, last = clip.x + clip.w;
      // Leaves only the pixels that fall into the texture's part, so the inner loop need not ask.
      Narrow(u, u_step, from.w, first, last);
      Narrow(v, v_step, from.h, first, last);
      if (first >= last) continue;

      auto fixed = [](double value) { return static_cast<int>(std::floor(value * 65536)); };
      // Sixteen bits of fraction, which holds for parts below 32768 pixels. Half a pixel goes off
      // because colors sit at pixel centres: 3.0 becomes 2.5, an even mix of pixels 2 and 3.
      int u_now = fixed(u + u_step * first - 0.5), v_now = fixed(v + v_step * first - 0.5);
      int u_next = fixed(u_step), v_next = fixed(v_step);
      std::uint32_t* target = rowAt(0, y);
      for (int x = first; x < last; ++x, u_now += u_next, v_now += v_next) {
        // At the border the neighbour may lie outside the part; the clamp repeats the edge instead
        // of reading what is next to it.
        int left = std::clamp(u_now >> 16, 0, from.w - 1),
            right = std::clamp((u_now >> 16) + 1, 0, from.w - 1);
        int top = std::clamp(v_now >> 16, 0, from.h - 1),
            under = std::clamp((v_now >> 16) + 1, 0, from.h - 1);
        const std::uint32_t* upper = pixels + std::size_t(top) * (pitch / 4);
        const std::uint32_t* lower = pixels + std::size_t(under) * (pitch / 4);
        std::uint32_t pixel = upper[left];
        // In areas of one color there is nothing to mix, which saves three calls.
        if (pixel != upper[right] || pixel != lower[left] || pixel != lower[right]) {
          std::uint32_t share = u_now >> 8 & 255;
          pixel = Between(Between(pixel, upper[right], share), Between(lower[left], lower[right], share),
                          v_now >> 8 & 255);
        }
        if (!plain) {
          auto times = [&](int shift, std::uint32_t by) {
            return (pixel >> shift & 255) * by / 255 << shift;
          };
          pixel = times(24, alpha) | times(16, red) | times(8, green) | times(0, blue);
        }
        std::uint32_t covers = pixel >> 24;
        // The shift turns 0..255 into 0..256, so that 255 replaces the screen's pixel entirely.
        // Colors must not be multiplied by their alpha beforehand, as that happens here.
        if (covers > 0) target[x] = Between(target[x], pixel, covers + (covers >> 7)) | 0xFF000000u;
      }
    }
    SDL_UnlockTexture(turned.Texture);
  }

  // The stride counts pixels, not bytes. The surface has no alpha, so its top byte means nothing
  // and is set to opaque.
  void Read(const SDL_Rect& area, std::uint32_t* to, int stride) override {
    SDL_RenderFlush(renderer_);
    for (int y = 0; y < area.h; ++y)
      std::transform(rowAt(area.x, area.y + y), rowAt(area.x + area.w, area.y + y),
                     to + std::size_t(y) * stride, [](std::uint32_t pixel) { return pixel | 0xFF000000u; });
  }

  void Show() override {
    SDL_RenderFlush(renderer_);
    if (!window_) return;
    // The window's surface is asked for each time, because SDL makes the old one invalid when the
    // size changes.
    SDL_BlitSurface(surface_, nullptr, SDL_GetWindowSurface(window_), nullptr);
    SDL_UpdateWindowSurface(window_);
  }

  void Keep(const SDL_Rect& area, Kept& kept) override {
    kept.Area = area;
    kept.Pixels.resize(std::size_t(area.w) * area.h);
    Read(area, kept.Pixels.data(), area.w);
  }

  void Restore(const Kept& kept, const Mask* mask) override {
    SDL_RenderFlush(renderer_);
    const SDL_Rect& area = kept.Area;
    for (int y = 0; y < area.h; ++y) {
      const std::uint32_t* from = kept.Pixels.data() + std::size_t(y) * area.w;
      std::uint32_t* to = rowAt(area.x, area.y + y);
      if (!mask) {
        std::copy_n(from, area.w, to);
        continue;
      }
      // The mask has rows of its own width, so it must reach at least from Left and Top over the
      // whole area.
      const std::uint32_t* shares =
          mask->Pixels.Argb.data() + std::size_t(mask->Top + y) * mask->Pixels.Width + mask->Left;
      for (int x = 0; x < area.w; ++x) to[x] = between(to[x], from[x], shares[x] >> 24);
    }
  }

 private:
  std::uint32_t* rowAt(int x, int y) {
    return reinterpret_cast<std::uint32_t*>(static_cast<char*>(surface_->pixels) +
                                            std::size_t(y) * surface_->pitch) +
           x;
  }
  static std::uint32_t between(std::uint32_t a, std::uint32_t b, std::uint32_t share) {
    auto channel = [&](int shift) {
      std::uint32_t sum = (a >> shift & 255) * (255 - share) + (b >> shift & 255) * share;
      // Rounds to the nearest, and shares of 0 and 255 give exactly the one or the other pixel.
      return (sum + 127) / 255 << shift;
    };
    return 0xFF000000u | channel(16) | channel(8) | channel(0);
  }
  // Red and blue in one multiplication; the compiler makes vector instructions of the loop.
  static void mix(std::uint32_t* pixels, int count, std::uint32_t color, std::uint32_t alpha) {
    std::uint32_t share = alpha + (alpha >> 7), rest = 256 - share;
    // These products are the same for the whole row. Color 200 with alpha 128 has share 129, and
    // over 100 gives (100 * 127 + 200 * 129) / 256 = 150.
    std::uint32_t red_blue = (color & 0xFF00FF) * share, green = (color >> 8 & 0xFF) * share;
    for (int i = 0; i < count; ++i) {
      std::uint32_t pixel = pixels[i];
      pixels[i] = 0xFF000000u | (((pixel & 0xFF00FF) * rest + red_blue) >> 8 & 0xFF00FF) |
                  (((pixel >> 8 & 0xFF) * rest + green) & 0xFF00);
    }
  }

  SDL_Window* window_;
  SDL_Surface* surface_;
};

class CardSurface final : public PainterSurface {
 public:
  // Takes over the renderer. The canvas is needed because SDL doesn't promise the window's back
  // buffer after a present, while Keep, Read and the next frame build on the last one.
  CardSurface(SDL_Renderer* renderer) {
    renderer_ = renderer;
    SDL_GetRendererOutputSize(renderer, &width_, &height_);
    canvas_ = texture(width_, height_);
    SDL_SetTextureBlendMode(canvas_.get(), SDL_BLENDMODE_NONE);
    SDL_SetRenderTarget(renderer_, canvas_.get());
  }
  ~CardSurface() override {
    // SDL frees a renderer's textures along with it, so the canvas has to go before. The same
    // holds for each Kept that still has a texture.
    canvas_.reset();
    SDL_DestroyRenderer(renderer_);
  }
  bool OnCard() const override { return true; }

  void Fill(const SDL_Rect& area, Color color) override {
    SDL_SetRenderDrawBlendMode(renderer_, color.A == 255 ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND);
    SDL_SetRenderDrawColor(renderer_, color.R, color.G, color.B, color.A);
    SDL_RenderFillRect(renderer_, &area);
  }
  void Read(const SDL_Rect& area, std::uint32_t* to, int stride) override {
    SDL_RenderReadPixels(renderer_, &area, SDL_PIXELFORMAT_ARGB8888, to, stride * 4);
  }
  void Show() override {
    SDL_SetRenderTarget(renderer_, nullptr);
    SDL_RenderCopy(renderer_, canvas_.get(), nullptr, nullptr);
    SDL_RenderPresent(renderer_);
    SDL_SetRenderTarget(renderer_, canvas_.get());
  }

  void Keep(const SDL_Rect& area, Kept& kept) override {
    // An area of the same size reuses its texture, so a page kept again and again needs no new
    // one.
    if (!kept.Texture || kept.Area.w != area.w || kept.Area.h != area.h)
      kept.Texture = texture(area.w, area.h);
    kept.Area = area;
    SDL_SetRenderTarget(renderer_, kept.Texture.get());
    // The canvas copies without blending, so the kept texture gets fresh alpha too, whatever a
    // mask did to it before.
    SDL_RenderCopy(renderer_, canvas_.get(), &area, nullptr);
    SDL_SetRenderTarget(renderer_, canvas_.get());
  }

  void Restore(const Kept& kept, const Mask* mask) override {
    // This changes the kept texture itself, though kept is const. A second Restore with a mask
    // would multiply the alpha again, so Keep has to come in between.
    if (mask) cut(kept, *mask);
    SDL_SetTextureBlendMode(kept.Texture.get(), mask ? SDL_BLENDMODE_BLEND : SDL_BLENDMODE_NONE);
    SDL_RenderCopy(renderer_, kept.Texture.get(), nullptr, &kept.Area);
  }

 private:
  std::shared_ptr<SDL_Texture> texture(int width, int height, int access = SDL_TEXTUREACCESS_TARGET) {
    auto* made = SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_ARGB8888, access, width, height);
    if (!made) Fail("no texture to draw on");
    return {made, SDL_DestroyTexture};
  }
  // Multiplies the kept picture's alpha by the mask's.
  void cut(const Kept& kept, const Mask& mask) {
    // Color: source times 0 plus target times 1. Alpha: target times the source's alpha. So the
    // kept colors stay and only their alpha shrinks.
    static const SDL_BlendMode only_alpha =
        SDL_ComposeCustomBlendMode(SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_ONE, SDL_BLENDOPERATION_ADD,
                                   SDL_BLENDFACTOR_ZERO, SDL_BLENDFACTOR_SRC_ALPHA, SDL_BLENDOPERATION_ADD);
    auto shares = texture(kept.Area.w, kept.Area.h, SDL_TEXTUREACCESS_STATIC);
    const FinishedPixels& from = mask.Pixels;
    // Starts at the corner's first pixel within the mask; the pitch of the whole mask leads to the
    // next row.
    SDL_UpdateTexture(shares.get(), nullptr,
                      from.Argb.data() + std::size_t(mask.Top) * from.Width + mask.Left, from.Width * 4);
    SDL_SetTextureBlendMode(shares.get(), only_alpha);
    SDL_SetRenderTarget(renderer_, kept.Texture.get());
    SDL_RenderCopy(renderer_, shares.get(), nullptr, nullptr);
    SDL_SetRenderTarget(renderer_, canvas_.get());
  }

  std::shared_ptr<SDL_Texture> canvas_;
};

}  // namespace

// The clip isn't needed here, as SDL applies the one set on the renderer.
void PainterSurface::Copy(const Turned& turned, const SDL_Rect&) {
  SDL_FRect place{float(turned.To.x), float(turned.To.y), float(turned.To.w), float(turned.To.h)};
  SDL_RenderCopyExF(renderer_, turned.Texture, &turned.From, &place, turned.Degrees, &turned.Pivot,
                    turned.Flip);
}

std::unique_ptr<PainterSurface> PainterSurface::Make(SDL_Window* window, int width, int height, bool card) {
  if (window && card)
    if (auto* renderer = SDL_CreateRenderer(
            window, -1, SDL_RENDERER_ACCELERATED | SDL_RENDERER_TARGETTEXTURE | SDL_RENDERER_PRESENTVSYNC))
      return std::make_unique<CardSurface>(renderer);
  // With a window its own size counts, not the one asked for.
  if (window) SDL_GetWindowSize(window, &width, &height);
  return std::make_unique<MemorySurface>(window, width, height);
}

}  // namespace citywalk
