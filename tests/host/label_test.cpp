#include "host/text/label.hpp"

#include "fixture.hpp"
#include "host/drawing/screen.hpp"
#include "host/input/input.hpp"
#include "host/layout/arranger.hpp"

namespace citywalk {
namespace {

class LabelTest : public HostTest {
 protected:
  LabelTest() { Stage.Screen.Open({.Card = false}); }
  template <class T = Label>
  T& Add(const std::string& text, glm::vec2 size) {
    Node& node = Stage.Root.Add("Label");
    node.SetSize(size);
    T& label = node.Add<T>();
    label.SetText(text);
    label.color = {0, 0, 0};
    return label;
  }
  // How many pixels of the screen are darker than the ground.
  int Ink() {
    Frames(2);
    auto picture = Stage.Screen.Capture();
    int ink = 0;
    for (int y = 0; y < picture->Height(); ++y)
      for (int x = 0; x < picture->Width(); ++x) ink += picture->At(x, y).G < 128;
    return ink;
  }
};

class Halves : public Component, public TextEffect {
 public:
  void Recolor(std::vector<TextQuad>& quads) override {
    for (auto& quad : quads) quad.Colors = {Color{255, 0, 0}, {0, 0, 255}, {0, 0, 255}, {255, 0, 0}};
  }
};
HOST_COMPONENT(Halves);

}  // namespace

TEST_F(LabelTest, ShowsWhatWasSetLast) {
  Label& label = Add("", {300, 60});
  EXPECT_EQ(Ink(), 0);
  label.SetText("青枫");
  int small = Ink();
  EXPECT_GT(small, 100);
  label.SetFontSize(48);
  EXPECT_GT(Ink(), small * 3 / 2);
  label.color = {255, 255, 255};
  EXPECT_EQ(Ink(), 0);
  label.color = {0, 0, 0};
  label.node().SetActive(false);
  EXPECT_EQ(Ink(), 0);
  label.node().SetActive(true);
  EXPECT_GT(Ink(), 0);
}

TEST_F(LabelTest, PaintsSharpOnceItsScaleRests) {
  Label& label = Add("青枫漫游", {200, 60});
  Ink();
  int plain = Ink();
  label.node().SetScale(2);
  EXPECT_NEAR(Ink(), plain * 4, plain / 2);
}

TEST_F(LabelTest, LongTextsArePaintedWhereTheyAreSeen) {
  std::string page;
  for (int i = 0; i < 400; ++i) page += "文昌阁始建于明万历年间。\n";
  Label& label = Add(page, {700, 100});
  EXPECT_GT(label.PreferredHeight(), 10000);
  label.node().SetHeight(label.PreferredHeight());
  int middle = Ink();
  EXPECT_GT(middle, 10000);
  label.node().SetAnchoredPosition({0, 3000});
  EXPECT_NEAR(Ink(), middle, middle / 10);
}

TEST_F(LabelTest, PreferredHeightFollowsTheWidth) {
  Label& label = Add("青枫漫游", {128, 10});
  float line = label.PreferredHeight();
  EXPECT_EQ(label.PreferredWidth(), 128);
  label.node().SetWidth(64);
  EXPECT_EQ(label.PreferredHeight(), 2 * line);
  EXPECT_EQ(PreferredHeight(label.node()), 2 * line);
  label.SetText("青");
  EXPECT_EQ(PreferredHeight(label.node()), line);
}

TEST_F(LabelTest, EffectsRecolorTheGlyphs) {
  Label& label = Add("■", {100, 100});
  label.SetFontSize(100);
  label.node().Add<Halves>();
  Frames(2);
  auto picture = Stage.Screen.Capture();
  int lowest = picture->Height(), highest = 0, column = 0;
  for (int y = 0; y < picture->Height(); ++y)
    for (int x = 0; x < picture->Width(); ++x)
      if (picture->At(x, y).G == 0) {
        lowest = std::min(lowest, y);
        highest = y;
        column = x;
      }
  EXPECT_GT(picture->At(column, lowest).R, 240);
  EXPECT_GT(picture->At(column, highest).B, 240);
}

TEST_F(LabelTest, OnlyLinksTakeTaps) {
  LinkLabel& label = Add<LinkLabel>("需同意<a href=Law>《协议》</a>", {400, 40});
  std::string tapped;
  label.onLinkClick.Add(&label, [&](const std::string& link) { tapped += link; });
  auto tap = [&](float x) {
    glm::vec2 point(x - 200, 10);  // the label stands in the middle of the screen
    Stage.Input.Press(0, point);
    Stage.Input.Release(0, point);
    Frames();
  };
  Frames();
  tap(50);
  EXPECT_EQ(tapped, "");
  EXPECT_EQ(Stage.Input.NodeAt({-150, 10}), nullptr);
  tap(130);
  EXPECT_EQ(tapped, "Law");
  auto& look = label.Layout().Looks.back();
  EXPECT_TRUE(look.Color.has_value());
}

}  // namespace citywalk
