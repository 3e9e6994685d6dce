#include "ui/media/carousel.hpp"

#include "host/input/input.hpp"
#include "host/input/touch_area.hpp"
#include "tests/host/fixture.hpp"

namespace citywalk {
namespace {

class CarouselTest : public HostTest {
 protected:
  CarouselTest() {
    area.node().SetSize({100, 100});
    area.content = area.node().Add("pages");
    area.content->SetAnchors({0, 0.5f}, {0, 0.5f});
    area.content->SetPivot({0, 0.5f});
  }
  ItemList& List(Node& parent) {
    auto& list = parent.Add<ItemList>();
    list.ItemTemplate = parent.Add("original");
    list.ItemTemplate->SetActive(false);
    list.ItemTemplate->Add<Image>();
    return list;
  }
  Node& box = Stage.Root.Add("box");
  ScrollArea& area = box.Add("view").Add<ScrollArea>();
};

TEST_F(CarouselTest, ADragFavoursItsDirection) {
  auto& carousel = box.Add<Carousel>();
  carousel.ScrollRect = area;
  carousel.CellSizeWidth = carousel.CellSizeHeight = 100;
  carousel.Init(3);
  auto drag = [&](float from, float to) {
    area.SetHorizontalNormalizedPosition(from);
    area.SetHorizontalNormalizedPosition(to);
    area.onEndDrag({});
    return carousel.Index();
  };
  EXPECT_EQ(drag(0, 0.3f), 1);
  EXPECT_EQ(drag(0.5f, 0.35f), 0);
  EXPECT_EQ(drag(0.5f, 0.45f), 1);
  RunFor(4);
  EXPECT_FLOAT_EQ(area.NormalizedPosition().x, 0.5f);

  carousel.Init(9);
  EXPECT_EQ(drag(0, 0.6f / 8), 1) << "one of many pages is leapt over";
}

TEST_F(CarouselTest, TurnsByItselfAndBeginsAnew) {
  auto& carousel = box.Add<Carousel>();
  carousel.ScrollRect = area;
  carousel.CellSizeWidth = carousel.CellSizeHeight = 100;
  carousel.IsAutoPlay = true;
  std::vector<int> told;
  carousel.OnDragIndexCallBack = [&](int index) { told.push_back(index); };
  carousel.Init(3);
  carousel.Init(3);
  RunFor(16);
  EXPECT_THAT(told, testing::ElementsAre(1, 2, 0));
}

TEST_F(CarouselTest, OneFingerCountsAndEndsWithThePage) {
  auto& carousel = box.Add<Carousel>();
  area.node().Add<TouchArea>();
  carousel.ScrollRect = area;
  carousel.CellSizeWidth = carousel.CellSizeHeight = 100;
  carousel.IsAutoPlay = true;
  carousel.Init(3);
  Input& input = Stage.Input;
  auto drag = [&](int finger, float to) {
    input.Press(finger, {40, 0});
    Frames();
    input.Move(finger, {to, 0});
    Frames();
  };
  drag(0, 20);
  drag(1, 0);
  input.Release(1, {0, 0});
  float held = area.content->AnchoredPosition().x;
  RunFor(6);
  EXPECT_EQ(area.content->AnchoredPosition().x, held);
  box.SetActive(false);
  box.SetActive(true);
  RunFor(6);
  EXPECT_GT(carousel.Index(), 0);
  input.Release(0, {20, 0});
  Frames();
}

TEST_F(CarouselTest, FixedPagesSnapAndStartAgainWithOtherPictures) {
  auto& tour = box.Add<TourCarousel>();
  tour.MyScrollRect = area;
  tour.itemList = List(*area.content);
  tour.barList = List(box.Add("bars"));
  area.content->SetSize({3 * 622, 100});
  tour.InitCarousel({"", "", ""});
  const std::pair<float, int> swipes[] = {{90, 0},  {100, 1},   {-90, 1}, {-100, 0},
                                          {700, 1}, {-1000, 0}, {5000, 2}};
  for (auto [way, page] : swipes) {
    area.content->SetAnchoredPosition({area.content->AnchoredPosition().x - way, 0});
    area.onEndDrag({});
    RunFor(0.5);
    EXPECT_EQ(tour.Index(), page) << way;
    EXPECT_EQ(area.content->AnchoredPosition().x, -622 * page);
  }
  tour.InitCarousel({"", ""});
  Frames();
  EXPECT_EQ(tour.Index(), 0);
  EXPECT_EQ(area.content->AnchoredPosition().x, 0);
}

}  // namespace
}  // namespace citywalk
