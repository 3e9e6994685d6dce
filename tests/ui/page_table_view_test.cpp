#include "ui/lists/page_table_view.hpp"

#include "../framework/kernel_fixture.hpp"
#include "assets/resource_service.hpp"
#include "host/input/input.hpp"
#include "host/input/touch_area.hpp"

namespace citywalk {
namespace {

struct Mail {
  int id = 0;
  std::string name;
};

class MailRow : public IrregularTableViewCell {
 public:
  void Show(const Mail& mail, bool chosen) { Text = mail.name + (chosen ? "!" : ""); }
  std::string Text;
};
HOST_COMPONENT(MailRow);

class PagesTest : public KernelTest {
 protected:
  using Page = std::optional<std::vector<Mail>>;

  PagesTest() {
    StartKernel<ResourceService>();
    view.SetActive(false);
    view.SetSize({750, 1000});
    view.Add<TouchArea>();
    Node& content = view.Add("Content");
    failed.SetActive(false);
    failed.Add("Retry").Add<TouchArea>();
    content.SetAnchors({0, 1}, {1, 1});
    content.SetSizeDelta({0, 100});
    Node& row = content.Add("Row");
    row.SetSize({686, 200});
    row.Add<MailRow>();
    auto& area = view.Add<ScrollArea>();
    area.content = content;
    view.Add<WaterfallTableView>().flowCount = 1;
    pages = view.Add<PageTableView>();
    pages->nullTipGo = empty;
    pages->failedTip = failed;
    view.SetActive(true);
    Frames(2);
    for (int i = 1; i <= 25; ++i) mails.push_back({i, std::to_string(i)});
  }
  void Show(const std::string& mark = "") {
    pages->Show(
        [this, mark](int page, int limit) {
          asked.push_back(page);
          TaskSource<Page> answer;
          Page list = std::vector<Mail>();
          for (int i = (page - 1) * limit; i < std::min(page * limit, static_cast<int>(mails.size())); ++i)
            list->push_back({mails[i].id, mark + mails[i].name});
          if (slow)
            late.emplace_back(answer, list);
          else
            answer.Finish(broken ? Page() : list);
          return answer.Get();
        },
        &MailRow::Show);
  }
  void ScrollTo(float y) {  // or to the end
    ScrollArea& area = *view.Get<ScrollArea>();
    area.StopMovement();
    for (int step = 0; step < 60; ++step) {
      float at = area.content->AnchoredPosition().y,
            end = std::max(area.content->Height() - view.Height(), 0.0f);
      area.content->SetAnchoredPosition({0, std::min({y, end, at + 100})});
      Frames();
    }
  }
  void Pull() {
    ScrollTo(INFINITY);
    Node& content = *view.Get<ScrollArea>()->content;
    content.SetAnchoredPosition({0, content.AnchoredPosition().y + 200});
    RunFor(3);  // rows come 1.5 s after their page
  }
  std::string Shown() {
    std::map<float, std::string> texts;
    for (auto* row : view.GetBelow<MailRow>()) texts[-row->node().Position().y] = row->Text;
    std::string all;
    for (auto& [y, text] : texts) all += text + " ";
    return all;
  }

  Node& view = Stage.Root.Add("Mails");
  Node& empty = Stage.Root.Add("Empty");
  Node& failed = Stage.Root.Add("Failed");
  Ref<PageTableView> pages;
  std::vector<Mail> mails;
  std::vector<int> asked;
  bool slow = false, broken = false;
  std::vector<std::pair<TaskSource<Page>, Page>> late;
};

TEST_F(PagesTest, PullingPastTheEndBringsTheNextPage) {
  Show();
  Frames(10);
  EXPECT_EQ(Shown(), "1 2 3 4 5 6 ");
  for (int i = 0; i < 3; ++i) Pull();
  EXPECT_THAT(asked, testing::ElementsAre(1, 2, 3, 4));  // the last one is empty
  EXPECT_TRUE(Shown().ends_with("24 25 "));
  EXPECT_EQ(pages->WaterfallTableView->DataCount, 25);
}

TEST_F(PagesTest, ALateAnswerNeverFillsAnotherTab) {
  slow = true;
  Show("old ");
  slow = false;
  Show();
  for (auto& [answer, list] : late) answer.Finish(list);
  Frames(10);
  EXPECT_EQ(Shown(), "1 2 3 4 5 6 ");
}

TEST_F(PagesTest, ALayoutWithoutTheButtonToAskAgainIsToldAndEndsNothing) {
  Node& orders = Stage.Root.Add("Orders");
  orders.SetActive(false);
  Node& content = orders.Add("Content");
  content.Add("Row").Add<MailRow>();
  orders.Add<ScrollArea>().content = content;
  orders.Add<WaterfallTableView>();
  orders.Add<PageTableView>().failedTip = empty;
  int errors = ErrorsLogged();
  orders.SetActive(true);
  Frames();
  EXPECT_EQ(ErrorsLogged(), errors + 1);
}

TEST_F(PagesTest, AFailedPageCanBePulledAgain) {
  broken = true;
  Show();
  RunFor(1);
  EXPECT_FALSE(empty.ActiveSelf());  // nobody knows
  EXPECT_TRUE(failed.ActiveSelf());
  Stage.Input.Tap(*failed.Find("Retry"));
  Frames(10);
  EXPECT_TRUE(failed.ActiveSelf());
  broken = false;
  Pull();
  EXPECT_FALSE(failed.ActiveSelf());
  EXPECT_EQ(pages->WaterfallTableView->DataCount, 10);
  broken = true;
  Pull();
  broken = false;
  Pull();
  EXPECT_THAT(asked, testing::ElementsAre(1, 1, 1, 2, 2));
  EXPECT_EQ(pages->WaterfallTableView->DataCount, 20);
  mails.clear();
  Show();
  Frames();
  EXPECT_TRUE(empty.ActiveSelf());
}

TEST_F(PagesTest, ARefreshKeepsPlaceAndChoice) {
  Show();
  Pull();
  ScrollTo(2000);
  for (auto* row : view.GetBelow<MailRow>())
    if (row->Text == "12" || row->Text == "13") pages->Choose(row->node(), true);
  mails.erase(mails.begin() + 12);  // "13"
  mails.erase(mails.begin());
  mails[12].name = "new";  // "15"
  pages->Refresh();
  Frames(2);
  EXPECT_EQ(view.Get<ScrollArea>()->content->AnchoredPosition().y, 2000);
  EXPECT_NE(Shown().find("12! 14 new 16 "), std::string::npos) << Shown();
  ASSERT_EQ(pages->Chosen<Mail>().size(), 1u);
  EXPECT_EQ(pages->Chosen<Mail>()[0].id, 12);
  pages->ChooseNone();
  EXPECT_EQ(Shown().find('!'), std::string::npos);
}

}  // namespace
}  // namespace citywalk
