/*
 * Checks typing, erasing, selecting and the input rules of an edit without any screen. Positions
 * count UTF-16 units, so an emoji takes two and must never be split.
 */
#include "host/text/text_edit.hpp"

#include <gtest/gtest.h>

namespace citywalk {

TEST(TextEdit, TypesAndErasesWholeCharacters) {
  TextEdit edit;
  EXPECT_TRUE(edit.Type("青😀枫"));
  // 1 + 2 + 1 units. One step back puts the caret at 3, and the erase then removes both units of
  // the emoji.
  EXPECT_EQ(edit.Focus(), 4);
  edit.Step(-1, false);
  EXPECT_TRUE(edit.Erase(-1));
  EXPECT_EQ(edit.Text(), "青枫");
  EXPECT_TRUE(edit.Erase(1));
  EXPECT_FALSE(edit.Erase(1));
  EXPECT_EQ(edit.Text(), "青");
  edit.Select(0, 1);
  EXPECT_EQ(edit.Selected(), "青");
  EXPECT_TRUE(edit.Type("老街"));
  EXPECT_EQ(edit.Text(), "老街");
  EXPECT_FALSE(edit.SetText("老街"));
}

TEST(TextEdit, SelectionStaysWithinTheText) {
  TextEdit edit;
  edit.SetText("a😀b");
  edit.Select(-3, 99);
  EXPECT_EQ(edit.Selected(), "a😀b");
  edit.Select(2, 2);  // inside the pair
  EXPECT_EQ(edit.Focus(), 1);
  edit.MoveTo(4, true);
  EXPECT_EQ(edit.Selected(), "😀b");
  edit.Step(-1, false);
  // With a selection from 1 to 4, a step back goes to its start and not to 3.
  EXPECT_EQ(edit.Focus(), 1);
  edit.SelectAll();
  edit.SetText("x");
  // The selection from 0 to 4 is cut to the new length of 1.
  EXPECT_EQ(edit.Selected(), "x");
}

TEST(TextEdit, KeepsItsRules) {
  auto typed = [](InputKind kind, int limit, bool lines, const char* text) {
    TextEdit edit;
    edit.Kind = kind;
    edit.Limit = limit;
    edit.MultiLine = lines;
    edit.Type(text);
    return edit.Text();
  };
  EXPECT_EQ(typed(InputKind::Number, 4, false, "12a-3456"), "1234");
  EXPECT_EQ(typed(InputKind::Phone, 0, false, "+86 138-0013-8000"), "+8613800138000");
  // Four units are used and the emoji needs two, so it is left out whole.
  EXPECT_EQ(typed(InputKind::Text, 5, false, "青枫漫游😀"), "青枫漫游");
  EXPECT_EQ(typed(InputKind::Text, 0, false, "一\n二\t\x01三"), "一 二三");
  EXPECT_EQ(typed(InputKind::Text, 0, true, "一\r\n二"), "一\n二");

  TextEdit full;
  full.Limit = 3;
  full.SetText("青枫漫游");
  EXPECT_EQ(full.Text(), "青枫漫");
  full.Select(1, 2);
  full.Type("老街");  // only the selection's place is free
  EXPECT_EQ(full.Text(), "青老漫");
}

}  // namespace citywalk
