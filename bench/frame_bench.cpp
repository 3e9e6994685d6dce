#include <malloc.h>

#include <SDL2/SDL.h>
#include <benchmark/benchmark.h>

#include "host/drawing/image.hpp"
#include "host/drawing/screen.hpp"
#include "host/host.hpp"
#include "host/text/label.hpp"
#include "host/text/text_paint.hpp"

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

std::string Text(int number) {
  const char* kinds[] = {"青枫古城文昌阁", "¥99.5起", "08:30-17:30", "全程12.5公里"};
  return fmt::format("{}{}", kinds[number % 4], number);
}

constexpr float kFontSize = 28;
SharedPicture Painted(const std::string& text) {
  TextStyle style;
  style.FontSize = kFontSize;
  auto quads = QuadsOf(LayOutText(text, style, {300, 40}), {36, 48, 45}, 1);
  return PaintText(quads, BoundsOf(quads));
}

// A map of 12 tiles with 100 icons and 200 labels, each with its middle in canvas coordinates.
struct Piece {
  SharedPicture Shown;
  glm::vec2 Middle;
  std::string Text;
};
std::vector<Piece> MapScreen() {
  std::vector<Piece> pieces;
  for (int i = 0; i < 12; ++i) pieces.push_back({Tile(i), {(i % 3 - 1) * 256, (i / 3 - 1.5f) * 256}, {}});
  for (int i = 0; i < 100; ++i)
    pieces.push_back({Icon(i), {(i % 10 - 4.5f) * 68, (i / 10 - 4.5f) * 120}, {}});
  for (int i = 0; i < 200; ++i)
    pieces.push_back({Painted(Text(i)), {(i % 5 - 2) * 140, (i / 5 - 19.5f) * 32}, Text(i)});
  return pieces;
}

// The same copies without the host, on a renderer of the same kind.
class PlainSdl {
 public:
  explicit PlainSdl(const std::vector<Piece>& pieces) {
    surface_ = SDL_CreateRGBSurfaceWithFormat(0, 750, 1334, 32, SDL_PIXELFORMAT_ARGB8888);
    renderer_ = SDL_CreateSoftwareRenderer(surface_);
    for (auto& [picture, middle, text] : pieces) {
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

Node& Show(Node& parent, const Piece& piece) {
  Node& node = parent.Add("Piece");
  node.SetSize({piece.Shown->Width(), piece.Shown->Height()});
  node.SetAnchoredPosition(piece.Middle);
  if (piece.Text.empty()) {
    node.Add<Image>().picture = piece.Shown;
  } else {
    Label& label = node.Add<Label>();
    label.color = {36, 48, 45};
    label.SetFontSize(kFontSize);
    label.SetWrapping(false);
    label.SetText(piece.Text);
  }
  return node;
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

// The same map under a popup's dimming, where only the popup moves.
void FrameUnderDimming(benchmark::State& state) {
  Host host;
  host.Screen.Open({});
  for (auto& piece : MapScreen()) Show(host.Root, piece);
  auto add = [&](glm::vec2 size, Color color, float radius) -> Node& {
    Node& node = host.Root.Add("Popup");
    node.SetSize(size);
    Image& image = node.Add<Image>();
    image.color = color;
    image.cornerRadius = radius;
    return node;
  };
  add(host.Root.Size(), {28, 40, 38, 128}, 0);
  Node& popup = add({600, 400}, {}, 24);
  int frame = 0;
  for (auto _ : state) {
    popup.SetAnchoredPosition({++frame % 20, 0});
    host.Frame(1 / 60.0);
  }
}
BENCHMARK(FrameUnderDimming)->Repetitions(5)->Unit(benchmark::kMillisecond);

// 100 icons are seen and one of them moves; all other nodes are hidden, each in one of the four ways.
struct Cost {
  double Milliseconds, Kilobytes;
};
Cost FrameWith(int nodes) {
  auto before = mallinfo2().uordblks;
  Host host;
  host.Screen.Open({});
  std::vector<Node*> seen;
  for (int i = 0; i < 100; ++i)
    seen.push_back(&Show(host.Root, {Icon(i), {(i % 10 - 4.5f) * 68, (i / 10 - 4.5f) * 120}, {}}));
  auto icon = Icon(0);
  for (int i = 100; i < nodes; ++i) {
    Node& hidden = Show(host.Root, {icon, {0, 0}, {}});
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
  double kilobytes = (mallinfo2().uordblks - before) / 1024.0;
  std::vector<double> frames;
  for (int i = 0; i < 40; ++i) {
    seen[0]->SetAnchoredPosition({i, 0});
    frames.push_back(MillisecondsOf([&] { host.Frame(1 / 60.0); }));
  }
  return {Median(frames), kilobytes};
}

// Taken in turns, so that a busy machine is equally busy for all. Ten times the nodes may cost 1.3 times the
// frame.
void FrameWithHiddenNodes(benchmark::State& state) {
  std::map<int, std::vector<double>> frames;
  for (auto _ : state)
    for (int nodes : {100, 1000, 10000}) {
      Cost cost = FrameWith(nodes);
      frames[nodes].push_back(cost.Milliseconds);
      state.counters[fmt::format("kb_{}", nodes)] = cost.Kilobytes;
    }
  for (auto& [nodes, times] : frames) state.counters[fmt::format("ms_{}", nodes)] = Median(times);
  state.counters["ratio_1000"] = Median(frames[1000]) / Median(frames[100]);
  state.counters["ratio_10000"] = Median(frames[10000]) / Median(frames[1000]);
}
BENCHMARK(FrameWithHiddenNodes)->Iterations(15)->Repetitions(3)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace citywalk
