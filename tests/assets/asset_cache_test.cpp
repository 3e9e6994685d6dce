#include "assets/asset_cache_service.hpp"

#include "../framework/kernel_fixture.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "ui/media/image_text_view.hpp"

namespace citywalk {
namespace {

using Names = Texture2DCacheTools::Names;

// Screens that show pictures of the resource server.
class AssetCacheTest : public KernelTest {
 protected:
  AssetCacheTest() {
    StartKernel<AssetCacheService>();
    auto png = EncodePng(Picture(8, 6, {200, 0, 0}));
    AddFile("bridge.png", AsText(png));
    AddFile("tea.txt", "龙井");
  }
  AssetCacheService& Cache() { return *AssetCacheService::Instance; }
  Image& View() { return Stage.Root.Add("View").Add<Image>(); }

  Scope Showing;
};

TEST_F(AssetCacheTest, TwoScreensShareOnePictureAndOneCloses) {
  Names first, second;
  Image &a = View(), &b = View();
  int sent = Stage.Http.Sent();
  Texture2DCacheTools::DrawImage(Showing, "bridge.png", &a, first);
  Texture2DCacheTools::DrawImage(Showing, "bridge.png", &b, second);
  RunFor(1);
  ASSERT_TRUE(a.Shown());
  EXPECT_EQ(a.Shown(), b.Shown());
  EXPECT_EQ(Stage.Http.Sent() - sent, 1);

  std::weak_ptr<Picture> picture = a.Shown();
  Texture2DCacheTools::CleanTexture(first);
  a.node().DestroyNow();
  Frames(2);
  EXPECT_TRUE(Core::Instance->textureCachedItems.empty());
  EXPECT_EQ(b.Shown()->Width(), 8);
  b.node().DestroyNow();
  Frames();
  EXPECT_TRUE(picture.expired());
}

TEST_F(AssetCacheTest, ARowFilledAgainKeepsItsPicture) {
  Names names;
  Image& row = View();
  int sent = Stage.Http.Sent();
  for (auto [width, height, size] :
       {std::tuple(0, 0, glm::vec2(8, 6)), {4, 0, {4, 3}}, {0, 3, {4, 3}}, {4, 4, {4, 4}}}) {
    auto fill = [&] {
      Showing.End();
      Texture2DCacheTools::CleanTexture(names);
      Texture2DCacheTools::DrawImage(Showing, "bridge.png", &row, names, width, height);
    };
    fill();
    RunFor(1);
    SharedPicture shown = row.Shown();
    ASSERT_TRUE(shown);
    EXPECT_EQ(glm::vec2(shown->Width(), shown->Height()), size);
    fill();
    EXPECT_EQ(row.Shown(), shown);
    RunFor(1);
  }
  EXPECT_EQ(Stage.Http.Sent() - sent, 4);
}

TEST_F(AssetCacheTest, PathsMayHoldBlanksAndOtherLetters) {
  const std::pair<const char*, const char*> paths[] = {// the file, and what a record calls it
                                                       {"long bridge.png", "long bridge.png"},
                                                       {"长虹桥.png", "长虹桥.png"},
                                                       {"100%.png", "100%25.png"},
                                                       {"old bridge.png", "old%20bridge.png"}};
  for (auto& [file, path] : paths) {
    AddFile(file, AsText(EncodePng(Picture(8, 6, {200, 0, 0}))));
    auto picture = Wait(Cache().LoadTexture2DFromServer1(path, 4));
    ASSERT_TRUE(picture) << path;
    EXPECT_EQ(picture->Width(), 4);
  }
}

TEST_F(AssetCacheTest, AReleasedPictureIsTakenBackWithinItsTime) {
  Names names;
  Texture2DCacheTools::DrawImage(Showing, "bridge.png", &View(), names);
  RunFor(1);
  Texture2DCacheTools::CleanTexture(names, 2);
  EXPECT_TRUE(names.empty());
  RunFor(1);
  int sent = Stage.Http.Sent();
  EXPECT_TRUE(Wait(Cache().LoadTexture2DFromServer("bridge.png")));
  EXPECT_EQ(Stage.Http.Sent(), sent);
  RunFor(3);
  EXPECT_EQ(Core::Instance->textureCachedItems.size(), 1u);
  {
    Names last;
    last.push_back("bridge.png");
  }
  Frames();
  EXPECT_TRUE(Core::Instance->textureCachedItems.empty());
}

// Another size of a shared picture is another picture.
TEST_F(AssetCacheTest, AThumbnailDoesNotStandInForThePicture) {
  Names names;
  Texture2DCacheTools::CachedInT2Ds(names, "bridge.png");
  EXPECT_EQ(Wait(Cache().LoadTexture2DFromServer1("bridge.png", 4))->Width(), 4);
  EXPECT_EQ(Wait(Cache().LoadTexture2DFromServer("bridge.png"))->Width(), 8);
  EXPECT_EQ(Wait(Cache().LoadTexture2DFromServer1("bridge.png", 0))->Width(), 8);
}

TEST_F(AssetCacheTest, AMissingOrBrokenPictureEndsAllWaitsAndTheNextRequestLoads) {
  Names names;
  for (const char* fault : {"error", "junk", "cut 1", "drop 2", "away 3"}) {
    SCOPED_TRACE(fault);
    Server->Faults.Order(std::string("/bridge.png ") + fault);
    Texture2DCacheTools::CachedInT2Ds(names, "bridge.png");
    auto first = Cache().LoadTexture2DFromServer("bridge.png"),
         second = Cache().LoadTexture2DFromServer("bridge.png");
    RunFor(1);
    EXPECT_TRUE(first.Done() && second.Done());
    Server->Faults.Order("clear");
    EXPECT_TRUE(Wait(Cache().LoadTexture2DFromServer("bridge.png")));
    Texture2DCacheTools::CleanTexture(names);
    Frames(2);
  }
}

TEST_F(AssetCacheTest, APictureThatIsDamagedBehindItsHeaderIsNone) {
  auto png = EncodePng(Picture(8, 6, {200, 0, 0}));
  png[png.size() / 2 + 8] ^= 0xFF;
  AddFile("damaged.png", AsText(png));
  EXPECT_FALSE(Wait(Cache().LoadTexture2DFromServer("damaged.png")));
}

TEST_F(AssetCacheTest, WhileTheNetworkIsAwayItAsksOnlyForThoseWhoWait) {
  Server->Faults.Order("* away");
  Names names;
  Texture2DCacheTools::DrawImage(Showing, "bridge.png", &View(), names);
  RunFor(1);
  int sent = Stage.Http.Sent();
  EXPECT_GT(sent, 2);
  Showing.End();
  RunFor(10);
  EXPECT_LE(Stage.Http.Sent(), sent + 1);
}

TEST_F(AssetCacheTest, APictureDoesNotWearTheBatteryDownWhileTheNetworkIsAway) {
  Server->Faults.Order("* away");
  Names names;
  Image& view = View();
  Texture2DCacheTools::DrawImage(Showing, "bridge.png", &view, names);
  RunFor(10);
  int sent = Stage.Http.Sent();
  RunFor(20);
  EXPECT_LE(Stage.Http.Sent() - sent, 10);
  Server->Faults.Order("clear");
  RunFor(3);
  EXPECT_TRUE(view.Shown());
}

TEST_F(AssetCacheTest, ACallbackWaitsNoLongerThanItsOwner) {
  Server->Faults.Order("* away");
  Image& view = View();
  Cache().LoadTexture2DFromServer("bridge.png", {&view, [](SharedPicture) {}});
  RunFor(1);
  int sent = Stage.Http.Sent();
  EXPECT_GT(sent, 2);
  view.node().DestroyNow();
  RunFor(10);
  EXPECT_LE(Stage.Http.Sent(), sent + 1);
}

TEST_F(AssetCacheTest, TextsAreKeptButNoErrorPages) {
  Server->Faults.Order("/tea.txt error");
  EXPECT_EQ(Wait(Cache().LoadTextAssetFromServer("tea.txt")), "");
  Server->Faults.Order("clear");
  EXPECT_EQ(Wait(Cache().LoadTextAssetFromServer("tea.txt")), "龙井");
  int sent = Stage.Http.Sent();
  EXPECT_EQ(Wait(Cache().LoadTextAssetFromServer("tea.txt")), "龙井");
  EXPECT_EQ(Stage.Http.Sent(), sent);
}

TEST_F(AssetCacheTest, AnArticleThatComesLateGivesWayToTheNext) {
  AddFile("old.json", R"({"Content": ["Text=old"]})");
  AddFile("new.json", R"({"Content": ["Text=new"]})");
  auto& article = Stage.Root.Add("Article").Add<ImageTextView>();
  article.Items = article.node().Add<ItemList>();
  Node& row = article.node().Add("Row");
  row.SetActive(false);
  auto& item = row.Add<ImageTextItem>();
  item.Text = row.Add("Text").Add<Label>();
  item.Image = row.Add("Image").Add<Image>();
  article.Items->ItemTemplate = row;
  article.Load("new.json", false, false, true);
  RunFor(1);
  article.Load("old.json", false, false, true);
  article.Load("new.json", false, false, true);
  RunFor(1);
  EXPECT_EQ((*article.Items)[0].Get<ImageTextItem>()->Text->Text(), "new");
}

TEST_F(AssetCacheTest, APictureWithAQueryIsLoadedOnceHoweverOftenItsRowIsFilled) {
  AddFile("bridge.png", AsText(EncodePng(Picture(8, 6, {200, 0, 0}))));
  Texture2DCacheTools::Names names;
  Scope showing;
  Image& row = Stage.Root.Add("View").Add<Image>();
  int sent = Stage.Http.Sent();
  for (int i = 0; i < 3; ++i) {
    names.Show(showing, "bridge.png?v=2", &row);
    RunFor(1);
    EXPECT_TRUE(row.Shown());
  }
  EXPECT_EQ(Stage.Http.Sent() - sent, 1);
}

TEST_F(AssetCacheTest, AFileIsThereWholeOrNotAtAll) {
  auto saved = Folder / "film.mp4";
  AddFile("film.mp4", std::string(100'000, 'f'));
  Server->Faults.Order("/film.mp4 error");
  EXPECT_FALSE(Wait(Cache().DownloadFromServer("film.mp4", saved)));
  EXPECT_FALSE(exists(saved));
  Server->Faults.Order("clear");
  Server->Faults.Order("/film.mp4 cut 2");
  EXPECT_TRUE(Wait(Cache().DownloadFromServer("film.mp4", saved)));
  EXPECT_EQ(file_size(saved), 100'000u);
  EXPECT_EQ(Cache().GetProcess(), 1);
  int sent = Stage.Http.Sent();
  EXPECT_TRUE(Wait(Cache().DownloadFromServer("film.mp4", saved)));
  EXPECT_EQ(Stage.Http.Sent(), sent);
}

}  // namespace
}  // namespace citywalk
