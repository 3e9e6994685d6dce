#include "app/mine/help/help_intro_images.hpp"
#include "app/shop/service/self_guide_tour_service.hpp"
#include "app/shop/tickets/check_book_gui.hpp"
#include "app/shop/tickets/select_date.hpp"
#include "app/shop/tickets/ticket_views.hpp"
#include "framework/screens/gui_manager.hpp"
#include "start_fixture.hpp"

namespace citywalk {
namespace {

class TicketsTest : public StartTest {
 protected:
  TicketsTest() {
    ServePictures();
    Enter();
  }
  template <class View>
  View& Make() {
    GuiManager::Instance->CreateUINode<View>(*Stage.Root.Find("_MainRoot/Canvas/UIRoot"));
    RunFor(0.5);
    return *Stage.Root.GetBelow<View>().at(0);
  }
};

TEST_F(TicketsTest, PagesShowTheirRecords) {
  const std::tuple<const char*, Args, std::vector<const char*>> pages[] = {
      {"FineFoodCategoryGui", {2, -1}, {"特色美食", "小吃"}},
      {"SelectDateGui", {"2026-05-02", "2026-06-10", "2026-05-03"}, {"5月", "6月", "31", "2026-05-03"}},
      {"CheckBookGui", {1}, {"望溪塔登塔票", "门票数量：2", "138****5678", "周晴", "3101**********0028"}},
      {"SetNickNameGui", {}, {"怎么称呼您？"}},
  };
  for (auto& [page, args, texts] : pages) {
    GuiManager::Instance->Open(page, args);
    RunFor(2);
    for (auto* text : texts) EXPECT_TRUE(sight::FindText(text)) << page << " " << text;
    GuiManager::Instance->Close(page);
    RunFor(1);
  }
}

TEST_F(TicketsTest, OnlyOpenDaysCanBeBooked) {
  auto& panel = Make<SelectDatePanel>();
  std::vector<std::string> booked;
  panel.selectInfo = [&](int number, const std::string& day) {
    booked.push_back(fmt::format("{} {}", number, day));
  };
  panel.InitData({.min_order_num = 2,
                  .max_order_num = 5,
                  .name = "家庭票",
                  .price = 0.1f,
                  .order_start_date = "2027-03-20",
                  .order_end_date = "2027-05-10"});
  RunFor(0.2);
  EXPECT_TRUE(sight::FindText("使用日期：")) << "today lies outside";
  EXPECT_FALSE(sight::Find("Mark")) << "no day is chosen yet";
  auto tap = [&](const char* day) {
    Node* cell = sight::FindText(day)->node().Parent();
    EventTriggerListener::Get(*cell).OnClickCallback(cell);
    RunFor(0.2);
  };
  tap("19");
  EXPECT_TRUE(sight::FindText("使用日期："));
  tap("25");
  EXPECT_TRUE(sight::FindText("使用日期：2027-03-25"));
  auto& number = *panel.node().GetBelow<AddNumCtr>().at(0);
  number.AddBuyNum(-1);
  RunFor(0.2);
  EXPECT_EQ(number.Num, 2);
  EXPECT_TRUE(sight::FindText("最少限制购买2份"));
  number.AddBuyNum(1);
  EXPECT_TRUE(sight::FindText("0.3"));
  Click("NextBtn");
  EXPECT_EQ(booked, std::vector<std::string>{"3 2027-03-25"});
  panel.InitData({.order_end_date = "2027-05-10"});
  RunFor(0.2);
  EXPECT_FALSE(sight::FindText("5月")) << "nobody knows from when on";
}

TEST_F(TicketsTest, IntroPicturesFollowEachOtherRound) {
  auto& pictures = Make<HelpIntroImages>();
  pictures.SetImages({});
  pictures.Next();
  pictures.SetImages({"place/tea.png", "place/gate.png", "place/bridge.png"});
  RunFor(1);
  pictures.Prev();
  pictures.Prev();  // too soon
  RunFor(1);
  EXPECT_EQ(pictures.Index(), 2);
  pictures.Next();
  RunFor(1);
  EXPECT_EQ(pictures.Index(), 0);
  pictures.Next();
  pictures.SetImages({"place/tea.png", "place/gate.png"});  // while it turns
  pictures.Next();
  RunFor(1);
  EXPECT_EQ(pictures.Index(), 1);
}

}  // namespace
}  // namespace citywalk
