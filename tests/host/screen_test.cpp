#include "host/drawing/screen.hpp"

#include <SDL2/SDL.h>

#include <random>

#include "fixture.hpp"
#include "host/base/files.hpp"
#include "host/drawing/canvas.hpp"
#include "host/drawing/dimming.hpp"
#include "host/drawing/image.hpp"
#include "host/drawing/mask.hpp"
#include "host/input/input.hpp"

namespace citywalk {
namespace {

constexpr Color kRed{200, 0, 0}, kBlue{0, 0, 200}, kGreen{0, 120, 0};

class ThrowingGraphic : public Graphic {
 public:
  void Paint(Brush&) override { throw std::runtime_error("broken"); }
};
HOST_COMPONENT(ThrowingGraphic);

class LateBloomer : public Component {
 public:
  void OnStart() override { Get<Image>()->color = kGreen; }
};
HOST_COMPONENT(LateBloomer);

class ScreenTest : public HostTest {
 protected:
  ScreenTest() { Stage.Screen.Open({.Width = 375, .Height = 667}); }  // half a pixel for each unit

  Image& Box(Node& parent, glm::vec2 at, glm::vec2 size, Color color, const char* name = "Box") {
    Node& node = parent.Add(name);
    node.SetSizeDelta(size);
    node.SetAnchoredPosition(at);
    Image& image = node.Add<Image>();
    image.color = color;
    return image;
  }
  // A pixel of the next frame, at a place on the canvas.
  Color At(glm::vec2 canvas) {
    return Stage.Screen.Capture({Stage.Screen.FromWorld({canvas, 0}), {1, 1}})->At(0, 0);
  }
  std::string Names() {
    std::string names;
    for (auto& seen : Stage.Screen.Seen()) names += seen.Graphic->node().Name() + " ";
    return names;
  }
};

TEST_F(ScreenTest, AWindowOfAnyShapeShowsTheWholeCanvas) {
  Node& corner = Box(Stage.Root, {0, 0}, {100, 100}, kRed).node();
  corner.SetAnchors({1, 0}, {1, 0});
  corner.SetPivot({1, 0});
  corner.SetAnchoredPosition({0, 0});
  struct Case {
    int width, height;
    glm::vec2 canvas;
    float bar;  // beside it, in pixels
  };
  for (auto [width, height, canvas, bar] :
       {Case{375, 667, {750, 1334}, 0}, {375, 800, {750, 1600}, 0}, {1024, 667, {750, 1334}, 324.5f}}) {
    SCOPED_TRACE(width);
    Stage.Screen.Open({.Width = width, .Height = height});
    Frames();
    EXPECT_EQ(Stage.Root.Size(), canvas);
    EXPECT_EQ(At(canvas * glm::vec2(0.5f, -0.5f) + glm::vec2(-10, 10)), kRed);
    EXPECT_EQ(Stage.Screen.Capture()->Width(), 375);
    EXPECT_EQ(Stage.Screen.FromWindow({bar / width, 0}), canvas * glm::vec2(-0.5f, 0.5f));
    EXPECT_EQ(Stage.Screen.ToWindow({0, 0}), glm::vec2(0.5f));
  }
}

TEST_F(ScreenTest, HiddenNodesAreNeitherSeenNorTapped) {
  Node& box = Box(Stage.Root, {0, 0}, {100, 100}, kRed).node();
  Box(box, {0, 0}, {50, 50}, kBlue, "Inner");
  struct {
    const char* how;
    std::function<void()> hide, show;
  } ways[] = {{"inactive", [&] { box.SetActive(false); }, [&] { box.SetActive(true); }},
              {"scale", [&] { box.SetScale(0); }, [&] { box.SetScale(1); }},
              {"alpha", [&] { box.SetAlpha(0); }, [&] { box.SetAlpha(1); }},
              {"parked",
               [&] {
                 box.SetAnchoredPosition({10000, 0});
               },
               [&] {
                 box.SetAnchoredPosition({0, 0});
               }},
              {"disabled", [&] { box.Get<Image>()->SetEnabled(false), box.Child(0)->SetActive(false); },
               [&] { box.Get<Image>()->SetEnabled(true), box.Child(0)->SetActive(true); }}};
  for (auto& [how, hide, show] : ways) {
    EXPECT_EQ(Names(), "Box Inner ") << how;
    EXPECT_EQ(At({0, 0}), kBlue) << how;
    hide();
    EXPECT_EQ(Names(), "") << how;
    EXPECT_EQ(At({0, 0}), Stage.Screen.Ground) << how;
    show();
  }
}

// The pass remembers what it found in untouched branches. Here it is asked again from scratch.
TEST_F(ScreenTest, WhatIsRememberedIsWhatIsThere) {
  std::mt19937 random(7);
  auto any = [&](int count) { return static_cast<int>(random() % count); };
  std::vector<Node*> nodes = {&Stage.Root};
  for (int i = 0; i < 150; ++i) {
    glm::vec2 at(any(800) - 400, any(800) - 400), size(any(200), any(200));
    nodes.push_back(&Box(*nodes[any(nodes.size())], at, size, kRed, fmt::format("{}", i).c_str()).node());
  }

  auto expected = [&] {
    std::string found;
    Rect canvas{{-375, -667}, {750, 1334}};
    auto look = [&](auto& self, const Node& node, Rect clip, float alpha) -> void {
      Transform place = Transform::ToCanvas(node);
      alpha *= node.Alpha();
      if (!node.ActiveInTree() || place.Flat() || alpha <= 0 || clip.Empty()) return;
      Rect area = place.Around(node.LocalRect());
      if (node.Get<Image>() && !area.Empty() && area.Overlaps(clip)) found += node.Name() + " ";
      if (node.Get<Mask>()) clip = Intersection(clip, area);
      for (auto& child : node.Children()) self(self, *child, clip, alpha);
    };
    look(look, Stage.Root, canvas, 1);
    return found;
  };

  for (int step = 0; step < 2000; ++step) {
    Node& node = *nodes[1 + any(nodes.size() - 1)];
    switch (any(9)) {
      case 0:
        node.SetActive(any(3) > 0);
        break;
      case 1:
        node.SetScale(any(3) * 0.5f);
        break;
      case 2:
        node.SetAlpha(any(3) * 0.5f);
        break;
      case 3:
        node.SetAnchoredPosition({any(2000) - 1000, any(2000) - 1000});
        break;
      case 4:
        node.SetSize({any(300), any(300)});
        break;
      case 5:
        node.SetAnchors({any(2), any(2)}, {any(2), any(2)});
        break;
      case 6:
        node.SetPivot({any(2), any(2)});
        break;
      case 7:
        node.SetParent(*nodes[any(nodes.size())]);
        break;
      case 8:
        node.Get<Mask>() ? node.Remove(*node.Get<Mask>()) : void(node.Add<Mask>());
        break;
    }
    if (any(3) == 0) continue;
    ASSERT_EQ(Names(), expected()) << "after step " << step;
  }
}

TEST_F(ScreenTest, SortingOrdersAndMasksHoldForTapsToo) {
  Node& window = Box(Stage.Root, {0, 0}, {200, 200}, kRed, "Window").node();
  window.Add<Mask>().cornerRadius = 100;
  Box(window, {100, 100}, {200, 200}, kBlue, "Content");
  Node& front = Box(Stage.Root, {0, 0}, {40, 40}, kGreen, "Front").node();
  front.SetFirst();
  Canvas& canvas = front.Add<Canvas>();
  EXPECT_EQ(Names(), "Front Window Content ");
  canvas.overrideSorting = true;
  canvas.sortingOrder = 2;
  front.TouchLook();
  EXPECT_EQ(Names(), "Window Content Front ");

  EXPECT_EQ(At({10, 10}), kGreen);
  EXPECT_EQ(At({50, 50}), kBlue);
  EXPECT_EQ(At({95, 95}), kRed);  // the corner of the mask
  EXPECT_EQ(At({150, 50}), Stage.Screen.Ground);
  auto top = [&](glm::vec2 at) {
    Node* node = Stage.Input.NodeAt(at);
    return node ? node->Name() : "";
  };
  EXPECT_EQ(top({10, 10}), "Front");
  EXPECT_EQ(top({50, 50}), "Content");
  EXPECT_EQ(top({-50, 50}), "Window");
  EXPECT_EQ(top({150, 50}), "");
}

TEST_F(ScreenTest, TheCanvasFollowsTheWindow) {
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  Stage.Screen.Open({.Width = 375, .Height = 667, .Title = "window", .Card = false});
  unsetenv("SDL_VIDEODRIVER");
  Image& box = Box(Stage.Root, {0, 0}, {100, 100}, kRed);
  EXPECT_EQ(At({0, 0}), kRed);

  SDL_SetWindowSize(Stage.Screen.Painter()->Window(), 300, 600);
  for (SDL_Event event; SDL_PollEvent(&event);) Stage.Screen.Take(event);
  EXPECT_EQ(Stage.Screen.Size(), glm::vec2(300, 600));
  EXPECT_EQ(Stage.Root.Size(), glm::vec2(750, 1500));
  box.node().SetAnchors({1, 1}, {1, 1});
  EXPECT_EQ(At({370, 740}), kRed);
}

TEST_F(ScreenTest, PointsGoBothWays) {
  Screen& screen = Stage.Screen;
  EXPECT_EQ(screen.FromWorld({-375, -667, 0}), glm::vec2(0, 0));
  EXPECT_EQ(screen.FromWorld({375, 667, 5}), glm::vec2(375, 667));
  glm::vec3 place{3, 4, 0};
  EXPECT_LT(glm::distance(screen.ToWorld(screen.FromWorld(place)), place), 1e-3f);
}

TEST_F(ScreenTest, ACaptureStartsWhatIsNew) {
  Node& box = Box(Stage.Root, {0, 0}, {100, 100}, kRed).node();
  box.Add<LateBloomer>();
  EXPECT_EQ(At({0, 0}), kGreen);

  // One node alone, whatever lies over it and however it is scaled.
  box.SetScale(0.5f);
  Box(Stage.Root, {0, 0}, {750, 750}, kBlue);
  Box(box, {25, 25}, {50, 50}, kRed);
  auto picture = Stage.Screen.Capture(box, 80, 80, {255, 255, 255});
  EXPECT_EQ(picture->At(10, 10), kGreen);
  EXPECT_EQ(picture->At(70, 70), kRed);
  EXPECT_EQ(At({10, 10}), kBlue);
}

TEST_F(ScreenTest, AGraphicThatFailsCostsOnlyItself) {
  SetLogWritten(false);
  Stage.Root.Add("Broken").Add<ThrowingGraphic>();
  Box(Stage.Root, {0, 0}, {100, 100}, kRed);
  EXPECT_EQ(At({0, 0}), kRed);
  SetLogWritten(true);
}

TEST_F(ScreenTest, MaterialsAndDimmingsHaveTheirNumbers) {
  Image& image = Box(Stage.Root, {0, 0}, {100, 100}, kRed);
  auto shared = image.material = std::make_shared<Material>();
  image.OwnMaterial().Set("_RADIUSBUCE", 0.5f);
  EXPECT_FALSE(shared->Has("_RADIUSBUCE"));
  EXPECT_EQ(At({45, 45}), Stage.Screen.Ground);
  image.OwnMaterial().Set("_Gray", 1);
  EXPECT_EQ(At({0, 0}).R, At({0, 0}).B);
  image.OwnMaterial().Set("_AlphaScale", 0);
  EXPECT_EQ(At({0, 0}), Stage.Screen.Ground);

  Node& target = Box(Stage.Root, {200, 0}, {60, 60}, kBlue).node();
  Image& guide = Box(Stage.Root, {0, 0}, {750, 1334}, {0, 0, 0});
  Material& holes = guide.OwnMaterial();
  for (auto [name, value] :
       {std::pair{"_Alpha", 0.5f}, {"_Left", 0.2f}, {"_Right", 0.4f}, {"_Bottom", 0}, {"_Top", 0.1f}})
    holes.Set(name, value);
  EXPECT_EQ(At({-150, -600}), Stage.Screen.Ground);
  EXPECT_NEAR(At({200, 0}).B, 100, 1);
  guide.node().DestroyNow();

  Dimming& dimming = Stage.Root.Add("Dimming").Add<Dimming>();
  dimming.node().SetSize({750, 1334});
  dimming.holes = {{.target = &target, .margin = 10}};
  for (float x : {200.0f, -200.0f}) {
    target.SetAnchoredPosition({x, 0});
    EXPECT_EQ(At({x, 0}), kBlue);
    EXPECT_EQ(At({x + 36, 0}), Stage.Screen.Ground);
    EXPECT_NE(At({-x, 0}), Stage.Screen.Ground);
  }
}

// What the screen really shows, not a capture that is drawn for itself.
TEST_F(ScreenTest, AKeptPictureLooksLikeItsNodesAndFollowsThem) {
  Node& marker = Stage.Root.Add("Marker");
  Canvas& canvas = marker.Add<Canvas>();
  Image& card = Box(marker, {0, 0}, {200, 120}, {200, 0, 0, 128}, "Card");
  card.cornerRadius = 40;
  Node& dot = Box(marker, {60, 0}, {40, 40}, kBlue, "Dot").node();
  auto screen = [&](bool kept) {
    canvas.keepsPicture = kept;
    marker.TouchLook();
    Frames(4);
    return Stage.Screen.Painter()->Capture(Stage.Screen.Painter()->Screen());
  };
  struct {
    const char* what;
    std::function<void()> change;
  } changes[] = {{"nothing", [] {}},
                 {"the marker moves",
                  [&] {
                    marker.SetAnchoredPosition({40, 20});
                  }},
                 {"a part moves",
                  [&] {
                    dot.SetAnchoredPosition({-60, 0});
                  }},
                 {"a colour changes",
                  [&] {
                    card.color = {0, 120, 0, 128};
                  }},
                 {"a part goes", [&] { dot.SetActive(false); }},
                 {"it grows", [&] { marker.SetScale(2); }},
                 {"it fades", [&] { marker.SetAlpha(0.5f); }}};
  for (auto& [what, change] : changes) {
    change();
    auto kept = screen(true), drawn = screen(false);
    int worst = 0;
    for (int y = 0; y < kept->Height(); ++y)
      for (int x = 0; x < kept->Width(); ++x) {
        Color a = kept->At(x, y), b = drawn->At(x, y);
        worst = std::max({worst, std::abs(a.R - b.R), std::abs(a.G - b.G), std::abs(a.B - b.B)});
      }
    EXPECT_LE(worst, 4) << what;
  }
  canvas.keepsPicture = true;
  EXPECT_EQ(Names(), "Card ");
}

TEST_F(ScreenTest, OrdersThatACanvasKeepsLeaveTheRestInItsPlace) {
  Node& map = Stage.Root.Add("Map");
  map.Add<Canvas>().keepsOrders = true;
  for (int order : {2, 0, 1}) {
    Canvas& canvas = Box(map, {0, 0}, {10, 10}, kRed, fmt::format("{}", order).c_str()).node().Add<Canvas>();
    canvas.overrideSorting = true;
    canvas.sortingOrder = order;
  }
  Box(Stage.Root, {0, 0}, {10, 10}, kBlue, "Page");
  EXPECT_EQ(Names(), "0 1 2 Page ");
}

// A large packed picture comes from a worker; what takes its place is seen until it is there.
TEST_F(ScreenTest, APackedPictureIsSeenAFrameLater) {
  Stage.Arrivals.StandStill = true;
  auto packed = [](Color color) {
    return Picture::Packed(std::string(AsText(EncodePng(Picture(400, 400, color)))));
  };
  Image& image = Box(Stage.Root, {0, 0}, {200, 200}, {}, "Photo");
  image.picture = packed(kRed);
  auto seen = [&] { return Stage.Screen.Painter()->Capture({187, 333, 1, 1})->At(0, 0); };
  Frames();
  EXPECT_EQ(seen(), Stage.Screen.Ground);
  Frames();
  EXPECT_EQ(seen(), kRed);
  EXPECT_TRUE(image.picture->IsPacked());
  image.node().SetSize({300, 300});
  Frames();
  EXPECT_EQ(seen(), kRed);
  image.picture = packed(kBlue);
  EXPECT_EQ(At({0, 0}), kBlue);  // a screenshot doesn't wait

  // One that grows meanwhile isn't made anew for every size before it's seen.
  image.picture = packed(kGreen);
  for (float side : {210, 220, 230}) {
    image.node().SetSize({side, side});
    Frames();
  }
  EXPECT_EQ(seen(), kGreen);
}

}  // namespace
}  // namespace citywalk
