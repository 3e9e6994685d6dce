/*
 * Runs a CheckBox on a staged node tree and records the index it hands to OnSelectIndex, once with
 * no profile and a touch, once with a loaded profile and no touch.
 */
#include "app/mine/check_box.hpp"

#include "app/account/user_info_service.hpp"
#include "host/input/input.hpp"
#include "host/input/touch_area.hpp"
#include "tests/host/fixture.hpp"

namespace citywalk {
namespace {

TEST_F(HostTest, WithoutAProfileNoFigureIsChosen) {
  Stage.Clock.SetDate(std::chrono::sys_days(std::chrono::year(2026) / 5 / 1));
  Node& node = Stage.Root.Add("figures");
  auto& choice = node.Add<CheckBox>();
  CheckBoxItem marks;
  for (int i = 0; i < 2; ++i) {
    Node& option = node.Add("option");
    // Options sit at x 0 and 200, so the touch at 200 lands on index 1.
    option.SetAnchoredPosition({i * 200, 0});
    option.Add<TouchArea>();
    choice.objs.push_back(option);
    marks.trans.push_back(option.Add("mark"));
  }
  choice.selects = {marks};
  std::vector<int> told;
  choice.OnSelectIndex = [&](int index) { told.push_back(index); };
  Frames(2);
  EXPECT_EQ(marks.trans[0]->LocalScale().x + marks.trans[1]->LocalScale().x, 0);
  RunFor(1);
  Touch({200, 0});
  // The -1 reports that nothing is chosen at the start; the 1 comes from the touch.
  EXPECT_EQ(told, (std::vector{-1, 1}));
  EXPECT_EQ(marks.trans[1]->LocalScale().x, 1);
}

TEST_F(HostTest, TheProfilesFigureIsChosenFirst) {
  auto& users = Stage.Root.Add("users").Add<UserInfoService>();
  UserInfoService::Instance = users;
  // person_id counts from one, so 2 is expected as index 1.
  users.mUserInfo = std::make_shared<UserDataDto>(UserDataDto{.person_id = 2});
  auto& choice = Stage.Root.Add("figures").Add<CheckBox>();
  int told = -1;
  choice.OnSelectIndex = [&](int index) { told = index; };
  Frames();
  EXPECT_EQ(told, 1);
}

}  // namespace
}  // namespace citywalk
