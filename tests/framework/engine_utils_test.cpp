#include "framework/utils/engine_utils.hpp"

#include "../host/fixture.hpp"
#include "framework/utils/utils.hpp"

namespace citywalk {
namespace {

TEST(EngineUtilsTest, ResidentIds) {
  for (auto& [id, good] : std::map<std::string, bool>{{"11010519491231002X", true},
                                                      {"11010519491231002x", true},
                                                      {"440524188001010014", true},
                                                      {"440524188001010015", false},
                                                      {"4405241880010100", false},
                                                      {"4405241880010100144", false},
                                                      {"44052418800A010014", false},
                                                      {"", false}})
    EXPECT_EQ(EngineUtils::CheckIDCard18(id), good) << id;
}

TEST(EngineUtilsTest, Vectors) {
  EXPECT_EQ(EngineUtils::ToVector2("1.5,-2"), glm::vec2(1.5f, -2));
  EXPECT_EQ(EngineUtils::ToVector2("1.5, 2, 3"), glm::vec2(1.5f, 2));
  for (auto text : {"", "1.5", "1.5,", "a,b"}) EXPECT_EQ(EngineUtils::ToVector2(text), std::nullopt) << text;
  EXPECT_EQ(EngineUtils::ToVector3("1.5"), glm::vec3(1.5f, 0, 0));
  EXPECT_EQ(EngineUtils::ToVector3("1,2,3"), glm::vec3(1, 2, 0));
  EXPECT_EQ(EngineUtils::ToVector3("1,b"), glm::vec3(0));
}

// Eight rows of a grey that grows from below.
std::shared_ptr<Picture> Steps() {
  auto picture = std::make_shared<Picture>(8, 8);
  for (int y = 0; y < 8; ++y)
    for (int x = 0; x < 8; ++x) {
      auto grey = static_cast<std::uint8_t>(y * 30);
      picture->Set(x, y, {grey, grey, grey, 255});
    }
  return picture;
}

TEST(UtilsPicturesTest, BrightnessHash) {
  std::array<int, 64> bits;
  Utils::ConvertColorToGray(*Steps(), bits);
  for (int i = 0; i < 64; ++i) EXPECT_EQ(bits[i], i < 32) << i;
  Utils::ConvertColorToGray(Picture(8, 8, {90, 90, 90, 255}), bits);
  EXPECT_EQ(std::ranges::count(bits, 0), 64);
}

TEST(UtilsPicturesTest, ScalingKeepsColoursInPlace) {
  Picture half(4, 4);
  Utils::ScaleTexture(*Steps(), half);
  EXPECT_EQ(half.At(0, 0).R, 15);
  EXPECT_EQ(half.At(3, 3).R, 195);
  EXPECT_EQ(EngineUtils::ScaleTexture(*Steps(), 16, 16)->At(0, 0).R, 0);
}

TEST(UtilsPicturesTest, CutsMakeClear) {
  auto copy = EngineUtils::TextureToTexture2D(*Steps());
  EngineUtils::CutCircle(copy, 4);
  EXPECT_EQ(copy->At(0, 0).A, 0);
  EXPECT_EQ(copy->At(4, 0).A, 255);
  EngineUtils::CutButton(copy, 2);
  EXPECT_EQ(copy->At(4, 2).A, 0);
  EXPECT_EQ(copy->At(4, 3), Steps()->At(4, 3));
}

class EngineUtilsNodeTest : public HostTest {};

TEST_F(EngineUtilsNodeTest, PicturesFitTheirFrame) {
  auto& image = Stage.Root.Add("Image").Add<RawImage>();
  EngineUtils::ResetRawImageSizeByshowSize(&image, {100, 100});  // without a picture
  for (auto [width, height, size] :
       {std::tuple(40, 20, glm::vec2(200, 100)), std::tuple(20, 40, glm::vec2(100, 200))}) {
    EngineUtils::ChangeRawImageSprite(&image, std::make_shared<Picture>(width, height), true);
    EXPECT_EQ(image.node().Size(), glm::vec2(width, height));
    EngineUtils::ResetRawImageSizeByshowSize(&image, {100, 100});
    EXPECT_EQ(image.node().Size(), size);
  }
}

TEST_F(EngineUtilsNodeTest, APictureArrivesUnlessItsImageIsGone) {
  auto& image = Stage.Root.Add("Image").Add<Image>();
  auto& gone = Stage.Root.Add("Gone").Add<Image>();
  auto done = Utils::GetTexture2d(image, EncodePng(*Steps()));
  auto useless = Utils::GetTexture2d(gone, EncodePng(*Steps()));
  gone.node().DestroyNow();
  Frames(4);
  EXPECT_TRUE(done.Done());
  EXPECT_TRUE(useless.Done());
  EXPECT_EQ(image.picture->Width(), 8);
}

TEST_F(EngineUtilsNodeTest, MaterialsAreSharedUntilAskedOtherwise) {
  auto& first = Stage.Root.Add("a").Add<Image>();
  auto& second = Stage.Root.Add("b").Add<Image>();
  first.material = second.material = std::make_shared<Material>();
  EngineUtils::SetMaterialFloat(&first, {{"_Rate", 2}});
  EXPECT_EQ(second.material->Get("_Rate"), 2);
  EngineUtils::SetMaterialFloat(&first, {{"_Rate", 3}}, true);
  EXPECT_EQ(second.material->Get("_Rate"), 2);
  EXPECT_EQ(first.material->Get("_Rate"), 3);
}

TEST_F(EngineUtilsNodeTest, ChildrenByDepth) {
  Stage.Root.Add("a").Add("b").Add("c");
  EXPECT_EQ(EngineUtils::GetAllChilds(Stage.Root, 0).size(), 0u);
  EXPECT_EQ(EngineUtils::GetAllChilds(Stage.Root, 2).size(), 2u);
}

TEST_F(EngineUtilsNodeTest, APlaceBehindAText) {
  Node& node = Stage.Root.Add("Text");
  node.SetSize({400, 100});
  auto& label = node.Add<Label>();
  label.SetText("第一\n第二");
  glm::vec3 first = EngineUtils::GetPosAtText(label, 1), second = EngineUtils::GetPosAtText(label, 2),
            lower = EngineUtils::GetPosAtText(label, 5);
  EXPECT_GT(second.x, first.x);
  EXPECT_LT(lower.y, second.y);
  EXPECT_EQ(EngineUtils::GetPosAtText(label, 9), node.Position());
}

}  // namespace
}  // namespace citywalk
