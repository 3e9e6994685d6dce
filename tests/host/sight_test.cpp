/*
 * Looks up labels and nodes among several that are alike, and checks which one is meant while a
 * finger can reach some of them, when a number is given, and when a cover lies over them all.
 */
#include "host/journey/sight.hpp"

#include "fixture.hpp"
#include "host/input/touch_area.hpp"
#include "host/text/label.hpp"

namespace citywalk {
namespace {

// Two pages over each other have the same rows, and a mask comes over both.
TEST_F(HostTest, OfSeveralAlikeTheTopmostThatAFingerReachesIsMeant) {
  std::vector<Label*> rows;
  auto cover = [this]() -> Node& {
    Node& area = Stage.Root.Add("Page");
    area.SetSize({750, 1334});
    area.Add<TouchArea>();
    return area;
  };
  for (int page = 0; page < 2; ++page) {
    Node& area = cover();
    for (int y : {0, 120, -120}) {
      Node& row = area.Add("Row");
      row.SetSize({400, 100});
      row.SetAnchoredPosition({0, y});
      rows.push_back(&row.Add<Label>());
      rows.back()->SetText("删除");
    }
  }
  Frames(2);
  // Indices 3 to 5 belong to the upper page, and of those rows[4] stands highest, at y 120.
  EXPECT_EQ(sight::FindText("删除"), rows[4]);
  EXPECT_EQ(sight::Find("Row"), &rows[4]->node());
  // The number counts from 1, so this is the second row of the lower page.
  EXPECT_EQ(sight::Find("Row[2]"), &rows[1]->node()) << "in the tree's order";
  cover();
  Frames(2);
  EXPECT_EQ(sight::FindText("删除"), rows[5]) << "the frontmost, as nothing is reached";
}

}  // namespace
}  // namespace citywalk
