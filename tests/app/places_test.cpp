#include "../framework/kernel_fixture.hpp"
#include "app/places/comments/comment_ctrl.hpp"
#include "app/places/comments/comment_service.hpp"
#include "app/places/search/search_ctrl.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"

namespace citywalk {
namespace {

TEST(SearchTest, NamesComeBeforeAddresses) {
  SearchCtrl ctrl;
  for (auto [name, address] :
       {std::pair("茶楼", "东街"), {"书店", "茶市街"}, {"茶市", "茶市街"}, {"Bar", "西街"}})
    ctrl.allSearchData.push_back({.Name = name, .Adress = address});
  auto found = [&](const char* key) {
    std::string names;
    for (auto& place : ctrl.SearchPlace(key)) names += place.Name + " ";
    return names;
  };
  EXPECT_EQ(found("茶"), "茶楼 茶市 书店 ");
  EXPECT_EQ(found("bar"), "");
}

class CommentTest : public KernelTest {
 protected:
  CommentTest() {
    StartKernelAs<RestService, LoveService, CommentService>("13800000004");
    Core::Instance->AddController<CommentCtrl>(CtrlName::CommentCtrl);
    Ctrl = Core::Instance->GetController<CommentCtrl>(CtrlName::CommentCtrl);
    Ctrl->SetTarget(CommentType::Place, LoveType::Place, 3);
  }
  Ref<CommentCtrl> Ctrl;
};

TEST_F(CommentTest, PagesFollowEachOtherThoughSomebodyWrites) {
  EXPECT_EQ(Wait(Ctrl->RefreshComment(1, 10))->size(), 10u);
  EXPECT_TRUE(Wait(Ctrl->AddComment("桂花糕")));
  EXPECT_EQ(Ctrl->CurComments.front()->content, "桂花糕");
  Wait(Ctrl->RefreshComment(2, 10));  // begins with one that is there already
  EXPECT_EQ(Ctrl->CurComments.size(), 20u);
  Server->Faults.Order("/place/set-comment refuse");
  EXPECT_FALSE(Wait(Ctrl->AddComment("再来一块")));
  EXPECT_EQ(Ctrl->CurComments.size(), 20u);
}

TEST_F(CommentTest, ALateReplyBelongsToItsPlace) {
  auto late = Ctrl->RefreshComment(1, 10);
  Ctrl->SetTarget(CommentType::PublicPlace, LoveType::PublicPlace, 563);
  Wait(Ctrl->RefreshComment(1, 10));
  Wait(std::move(late));
  EXPECT_EQ(Ctrl->CurComments.size(), 2u);
}

TEST_F(CommentTest, ALikeThatFailedChangesNothing) {
  Wait(Ctrl->GetLikeNumStr());
  int before = Ctrl->CurLikeNum;
  EXPECT_EQ(Wait(Ctrl->SetLike()), true);
  EXPECT_EQ(Ctrl->CurLikeNum, before + 1);
  Server->Faults.Order("/place/set-like error");
  EXPECT_EQ(Wait(Ctrl->SetLike()), std::nullopt);
  EXPECT_EQ(Ctrl->CurLikeNum, before + 1);
}

}  // namespace
}  // namespace citywalk
