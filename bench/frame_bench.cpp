/*
 * Measures how long the host takes for a frame: of a dragged map, of a map under a popup, of
 * places kept as one picture or not, and of a tree with many hidden nodes. MapScreen describes the
 * map as plain pieces; Show turns a piece into a node, while PlainSdl turns the same pieces into
 * textures, so that both draw the same scene. The benchmarks change a node before the frame they
 * measure, so that it isn't one of an unchanged scene.
 */
#include <malloc.h>

#include <SDL2/SDL.h>
#include <benchmark/benchmark.h>

#include "host/drawing/canvas.hpp"
#include "host/drawing/image.hpp"
#include "host/drawing/picture_look.hpp"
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

// The middle value by rank; of an even number it is the upper of the two, so 300 values give the
// 151st smallest. At least one value is needed.
double Median(std::vector<double> values) {
  std::ranges::nth_element(values, values.begin() + values.size() / 2);
  return values[values.size() / 2];
}

// The blue part wraps beyond 255: number 13 gives 260 and so 4. The 20 numbers used here still
// give different tiles.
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
      // A disc of radius 30 with a soft edge: alpha is full up to a distance of 29 from the middle
      // and falls to 0 at 30, so at 29.5 it is 127.
      float inside = std::clamp(30 - glm::distance(glm::vec2(x, y), glm::vec2(31.5f)), 0.0f, 1.0f);
      picture->Set(x, y, {44, 125, std::uint8_t(number * 2), std::uint8_t(255 * inside)});
    }
  return picture;
}

std::string Text(int number) {
  const char* kinds[] = {"青枫古城文昌阁", "¥99.5起", "08:30-17:30", "全程12.5公里"};
  // The number at the end keeps texts of the same kind apart: Text(5) is the second kind followed
  // by 5.
  return fmt::format("{}{}", kinds[number % 4], number);
}

// Painted and Show have to agree on size and color, or SDL would copy other text than the host
// draws.
constexpr float kFontSize = 28;
SharedPicture Painted(const std::string& text) {
  TextStyle style;
  style.FontSize = kFontSize;
  auto quads = QuadsOf(LayOutText(text, style, {300, 40}), {36, 48, 45}, 1);
  return PaintText(quads, BoundsOf(quads));
}

// A map of 12 tiles with 100 icons, 200 labels, and 20 photographs that are scaled and have round corners,
// half of them faded; each with its middle in canvas coordinates.
struct Piece {
  SharedPicture Shown;
  glm::vec2 Middle;
  // If this isn't empty, Show makes a Label that lays out the text itself, and uses Shown only for
  // the node's size.
  std::string Text;
  float Side = 0;  // drawn this large; 0: as it is
  float Radius = 0, Alpha = 1;
};
std::vector<Piece> MapScreen() {
  std::vector<Piece> pieces;
  // The opaque tiles have to come first, as PlainSdl copies its first 12 pieces without blending.
  // Their middles go from (-256, -384) to (256, 384).
  for (int i = 0; i < 12; ++i) pieces.push_back({Tile(i), {(i % 3 - 1) * 256, (i / 3 - 1.5f) * 256}, {}});
  for (int i = 0; i < 100; ++i)
    pieces.push_back({Icon(i), {(i % 10 - 4.5f) * 68, (i / 10 - 4.5f) * 120}, {}});
  for (int i = 0; i < 200; ++i)
    pieces.push_back({Painted(Text(i)), {(i % 5 - 2) * 140, (i / 5 - 19.5f) * 32}, Text(i)});
  for (int i = 0; i < 20; ++i)
    pieces.push_back({Tile(i), {(i % 4 - 1.5f) * 180, (i / 4 - 2) * 220}, {}, 120, 16, i % 2 ? 0.5f : 1.0f});
  return pieces;
}

// The same copies without the host, on a renderer of the same kind.
class PlainSdl {
 public:
  explicit PlainSdl(const std::vector<Piece>& pieces) {
    surface_ = SDL_CreateRGBSurfaceWithFormat(0, 750, 1334, 32, SDL_PIXELFORMAT_ARGB8888);
    renderer_ = SDL_CreateSoftwareRenderer(surface_);
    for (auto& piece : pieces) {
      int width = piece.Side > 0 ? int(piece.Side) : piece.Shown->Width();
      int height = piece.Side > 0 ? int(piece.Side) : piece.Shown->Height();
      // Scaling and rounding are done once here, so that Frame only copies pixels one to one.
      auto pixels = FinishPicture(*piece.Shown, {.Width = width, .Height = height, .Radius = piece.Radius});
      auto* texture =
          SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_ARGB8888, SDL_TEXTUREACCESS_STATIC, width, height);
      SDL_UpdateTexture(texture, nullptr, pixels.Argb.data(), width * 4);
      SDL_SetTextureAlphaMod(texture, static_cast<Uint8>(piece.Alpha * 255));
      SDL_SetTextureBlendMode(texture, copies_.size() < 12 ? SDL_BLENDMODE_NONE : SDL_BLENDMODE_BLEND);
      // Turns a middle with y upwards into a top left corner with y downwards on the surface of
      // 750 x 1334: tile 0 at (-256, -384) gets x = 375 - 256 - 128 = -9 and y = 667 + 384 - 128 =
      // 923.
      copies_.push_back(
          {texture,
           {int(375 + piece.Middle.x) - width / 2, int(667 - piece.Middle.y) - height / 2, width, height}});
    }
  }
  ~PlainSdl() {
    // This also frees the textures in copies_. It goes before the surface, which the renderer
    // draws on.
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
    // SDL may only have queued the copies; the flush makes it carry them out within the measured
    // time.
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
    Image& image = node.Add<Image>();
    image.picture = piece.Shown;
    image.cornerRadius = piece.Radius;
    if (piece.Side > 0) node.SetSize(glm::vec2(piece.Side));
    node.SetAlpha(piece.Alpha);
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
    // Goes through 0 to 19 and starts over, so the map is in another place in every frame.
    int shift = ++frame % 20;
    sdl.push_back(MillisecondsOf([&] { plain.Frame(shift); }));
    map.SetAnchoredPosition({shift, 0});
    ours.push_back(MillisecondsOf([&] { host.Frame(1 / 60.0); }));
    // With UseManualTime the benchmark reports just this time, in seconds; SDL's frame and the
    // move of the map are left out.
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

// The same map under a popup's dimming, while the popup grows and fades in, as real ones do.
void FrameUnderDimming(benchmark::State& state) {
  Host host;
  host.Screen.Open({});
  for (auto& piece : MapScreen()) Show(host.Root, piece);
  auto add = [&](Node& parent, glm::vec2 size, Color color, float radius) -> Node& {
    Node& node = parent.Add("Popup");
    node.SetSize(size);
    Image& image = node.Add<Image>();
    image.color = color;
    image.cornerRadius = radius;
    return node;
  };
  add(host.Root, host.Root.Size(), {28, 40, 38, 128}, 0);
  Node& popup = add(host.Root, {600, 400}, {}, 24);
  popup.Get<Image>()->shadow = 40;
  add(popup, {400, 88}, {44, 125, 108}, 44).SetAnchoredPosition({0, -120});
  for (int i = 0; i < 3; ++i) Show(popup, {Painted(Text(i)), {0, 40 * i}, Text(i)});
  int frame = 0;
  for (auto _ : state) {
    // Goes up to 1 in steps of 1/12 and starts over: frame 1 has 2/12, frame 11 has 1 and frame 12
    // has 1/12, which makes the scale 0.8 + 0.2 / 12 = 0.817.
    float share = static_cast<float>(++frame % 12 + 1) / 12;
    popup.SetScale(0.8f + 0.2f * share);
    popup.SetAlpha(share);
    host.Frame(1 / 60.0);
  }
}
BENCHMARK(FrameUnderDimming)->Repetitions(5)->Unit(benchmark::kMillisecond);

// 200 places on a map that is dragged: a card with a shadow, an icon and a name each, drawn piece by piece or
// kept as one picture.
void FrameWithPlaces(benchmark::State& state) {
  Host host;
  host.Screen.Open({});
  Node& map = host.Root.Add("Map");
  for (int i = 0; i < 200; ++i) {
    Node& place = map.Add("Place");
    place.SetAnchoredPosition({(i % 10 - 4.5f) * 70, (i / 10 - 9.5f) * 64});
    place.Add<Canvas>().keepsPicture = state.range(0);
    Image& card = place.Add("Card").Add<Image>();
    card.node().SetSize({120, 48});
    card.cornerRadius = 24;
    card.shadow = 12;
    Show(place, {Icon(i), {-40, 0}, {}});
    Show(place, {Painted(Text(i)), {20, 0}, Text(i)});
  }
  int frame = 0;
  // These frames come before the timed loop, so that work done only at the start isn't counted.
  for (; frame < 300; ++frame) host.Frame(1 / 60.0);
  for (auto _ : state) {
    map.SetAnchoredPosition({++frame % 20, 0});
    host.Frame(1 / 60.0);
  }
}
BENCHMARK(FrameWithPlaces)->ArgName("kept")->Arg(0)->Arg(1)->Repetitions(5)->Unit(benchmark::kMillisecond);

// 100 icons are seen and one of them moves; all other nodes are hidden, each in one of the four ways.
struct Cost {
  double Milliseconds, Kilobytes;
};
Cost FrameWith(int nodes) {
  // Taken before the host exists, so the difference covers the host, its nodes and their pictures,
  // but not what the measured frames allocate later.
  auto before = mallinfo2().uordblks;
  Host host;
  host.Screen.Open({});
  std::vector<Node*> seen;
  for (int i = 0; i < 100; ++i)
    seen.push_back(&Show(host.Root, {Icon(i), {(i % 10 - 4.5f) * 68, (i / 10 - 4.5f) * 120}, {}}));
  // The hidden nodes share one picture, so that a higher count adds nodes and not pixels.
  auto icon = Icon(0);
  // With 100 nodes this loop does nothing, which gives the frame that the larger trees are
  // compared with.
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
      // Each round overwrites this, so the last one's value is reported, while the frame times are
      // gathered over all rounds.
      state.counters[fmt::format("kb_{}", nodes)] = cost.Kilobytes;
    }
  for (auto& [nodes, times] : frames) state.counters[fmt::format("ms_{}", nodes)] = Median(times);
  state.counters["ratio_1000"] = Median(frames[1000]) / Median(frames[100]);
  // Compared with 1000 and not with 100, so that both ratios stand for ten times the nodes.
  state.counters["ratio_10000"] = Median(frames[10000]) / Median(frames[1000]);
}
BENCHMARK(FrameWithHiddenNodes)->Iterations(15)->Repetitions(3)->Unit(benchmark::kMillisecond);

}  // namespace
}  // namespace citywalk
