#include "host/base/utf16.hpp"

#include <gtest/gtest.h>

namespace citywalk {

TEST(Utf16, CountsUnitsAndNeverCutsACharacter) {
  EXPECT_EQ(Utf16Length("a青😀é"), 5);
  EXPECT_EQ(Utf16Cut("青枫漫游", 3), "青枫漫");
  EXPECT_EQ(Utf16Cut("a😀b", 2), "a");  // the limit falls into the pair
  EXPECT_EQ(Utf16Cut("a😀b", 3), "a😀");
  EXPECT_EQ(Utf16Cut("青枫", -1), "");
  EXPECT_EQ(Utf16Part("青枫漫游", 1, 2), "枫漫");
  EXPECT_EQ(Utf16Part("青枫漫游", 3, std::numeric_limits<int>::max()), "游");
  EXPECT_EQ(Utf16Part("青枫", 9, 2), "");
}

TEST(Utf16, InvalidBytesCountAsOneUnitEach) {
  for (std::string text : {"\x80", "\xFF", "\xE9\x9D", "\xED\xA0\x80", "\xC0\xAF", "\xF8\x88\x80\x80\x80"}) {
    EXPECT_EQ(Utf16Length("青" + text + "b"), 2 + static_cast<int>(text.size()));
    EXPECT_EQ(Utf16Part("青" + text + "b", 1, static_cast<int>(text.size())), text);
  }
}

}  // namespace citywalk
