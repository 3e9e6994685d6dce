#include <SDL2/SDL.h>
#include <benchmark/benchmark.h>

#include "host/host.hpp"
#include "host/image.hpp"
#include "host/screen.hpp"
#include "host/text_paint.hpp"

namespace citywalk {
namespace {

using Clock = std::chrono::steady_clock;

double MillisecondsOf(const std::function<void()>& run) {
  auto start = Clock::now();
  run();
  return std::chrono::duration<double, std::milli>(Clock::now() - start).count();
}

double Median(std::vector<double> values) {
  std::ranges::nth_element(values, values.begin() + values.size() / 2);
  return values[values.size() / 2];
}

SharedPicture Tile(int number) {
  auto picture = std::make_shared<Picture>(256, 256);
  for (int y = 0; y < 256; ++y)
    for (int x = 0; x < 256; ++x)
      picture->Set(x, y, {std::uint8_t(x), std::uint8_t(y), std::uint8_t(number * 20)});
  return picture;
}

SharedPicture Icon(int number) {
  auto picture = std::make_shared<Picture>(64, 64);
  for (int y = 0; y < 64; ++y)
    for (int x = 0; x < 64; ++x) {
      float inside = std::clamp(30 - glm::distance(glm::vec2(x, y), glm::vec2(31.5f)), 0.0f, 1.0f);
      picture->Set(x, y, {44, 125, std::uint8_t(number * 2), std::uint8_t(255 * inside)});
    }
  return picture;
}

SharedPicture Text(int number) {
  const char* kinds[] = {"青枫古城文昌阁", "¥99.5起", "08:30-17:30", "全程12.5公里"};
  TextStyle style;
  style.FontSize = 28;
  auto quads =
      QuadsOf(LayOutText(fmt::format("{}{}", kinds[number % 4], number), style, {300, 40}), {36, 48, 45}, 1);
  return PaintText(quads, BoundsOf(quads));
}

// A map of 12 tiles with 100 icons and 200 labels: each picture with its middle in canvas coordinates.
struct Piece {
  SharedPicture Shown;
  glm::vec2 Middle;
};
std::vector<Piece> MapScreen() {
  std::vector<Piece> pieces;
  for (int i = 0; i < 12; ++i) pieces.push_back({Tile(i), {(i % 3 - 1) * 256, (i / 3 - 1.5f) * 256}});
  for (int i = 0; i < 100; ++i) pieces.push_back({Icon(i), {(i % 10 - 4.5f) * 68, (i / 10 - 4.5f) * 120}});
  for (int i = 0; i < 200; ++i) pieces.push_back({Text(i), {(i % 5 - 2) * 140, (i / 5 - 19.5f) * 32}});
  return pieces;
}

// The same copies without the host, on a renderer of the same kind.
class PlainSdl {
 public:
  explicit PlainSdl(const std::vector<Piece>& pieces) {
    surface_ = SDL_CreateRGBSurfaceWithFormat(0, 750, 1334, 32, SDL_PIXELFORMAT_ARGB8888);
    renderer_ = SDL_CreateSoftwareRenderer(surface_);
    for (auto& [picture, middle] : pieces) {
      int width = picture->Width(), height = picture->Height();
      auto* texture =
          SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, width, height);
      SDL_UpdateTexture(texture, nullptr, picture->Row(height - 1).data(), width * 4);
      SDL_SetTextureBlendMode(texture, copies_.size() < 12 ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND);
      copies_.push_back(
          {texture, {int(375 + middle.x) - width / 2, int(667 - middle.y) - height / 2, width, height}});
    }
  }
  ~PlainSdl() {
    SDL_DestroyRenderer(renderer_);
    SDL_FreeSurface(surface_);
  }
  void Frame(int shift) {
    SDL_SetRenderDrawColor(renderer_, 248, 245, 238, 255);
    SDL_RenderClear(renderer_);
    for (auto& [texture, place] : copies_) {
      SDL_Rect moved = {place.x + shift, place.y, place.w, place.h};
      SDL_RenderCopy(renderer_, texture, nullptr, &moved);
    }
    SDL_RenderFlush(renderer_);
  }

 private:
  SDL_Surface* surface_;
  SDL_Renderer* renderer_;
  std::vector<std::pair<SDL_Texture*, SDL_Rect>> copies_;
};

Image& Show(Node& parent, const Piece& piece) {
  Image& image = parent.Add("Piece").Add<Image>();
  image.picture = piece.Shown;
  image.SetNativeSize();
  image.node().SetAnchoredPosition(piece.Middle);
  return image;
}

// Whole frames of a map that is being dragged, taken in turns with SDL's. `ratio` may be 1.3.
void FrameAgainstPlainSdl(benchmark::State& state) {
  Host host;
  host.Screen.Open({});
  auto pieces = MapScreen();
  Node& map = host.Root.Add("Map");
  for (auto& piece : pieces) Show(map, piece);
  PlainSdl plain(pieces);

  std::vector<double> ours, sdl;
  int frame = 0;
  for (auto _ : state) {
    int shift = ++frame % 20;
    sdl.push_back(MillisecondsOf([&] { plain.Frame(shift); }));
    map.SetAnchoredPosition({shift, 0});
    ours.push_back(MillisecondsOf([&] { host.Frame(1 / 60.0); }));
    state.SetIterationTime(ours.back() / 1000);
  }
  state.counters["sdl_ms"] = Median(sdl);
  state.counters["ours_ms"] = Median(ours);
  state.counters["ratio"] = Median(ours) / Median(sdl);
}
BENCHMARK(FrameAgainstPlainSdl)
    ->UseManualTime()
    ->Iterations(300)
    ->Repetitions(5)
    ->Unit(benchmark::kMillisecond);

// 100 icons are seen and one of them moves; all other nodes are hidden, in one of the four ways or in all.
void FrameWithHiddenNodes(benchmark::State& state) {
  Host host;
  host.Screen.Open({});
  std::vector<Image*> seen;
  for (int i = 0; i < 100; ++i)
    seen.push_back(&Show(host.Root, {Icon(i), {(i % 10 - 4.5f) * 68, (i / 10 - 4.5f) * 120}}));
  auto icon = Icon(0);
  for (int i = 100; i < state.range(0); ++i) {
    Node& hidden = Show(host.Root, {icon, {0, 0}}).node();
    switch (i % 4) {
      case 0:
        hidden.SetActive(false);
        break;
      case 1:
        hidden.SetScale(0);
        break;
      case 2:
        hidden.SetAlpha(0);
        break;
      case 3:
        hidden.SetAnchoredPosition({10000, 0});
        break;
    }
  }
  int frame = 0;
  for (auto _ : state) {
    seen[0]->node().SetAnchoredPosition({++frame % 20, 0});
    host.Frame(1 / 60.0);
  }
}
BENCHMARK(FrameWithHiddenNodes)
    ->Arg(100)
    ->Arg(1000)
    ->Arg(10000)
    ->Repetitions(5)
    ->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace citywalk
