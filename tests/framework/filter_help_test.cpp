#include "framework/text/filter_help.hpp"

#include "../host/fixture.hpp"

namespace citywalk {
namespace {

TEST(FilterHelp, MasksEveryListedWord) {
  FilterHelp filter;
  EXPECT_EQ(filter.FilterWord("xabycd"), "xabycd");
  filter.sentiWords = {"ab", "", "cd", "坏话"};
  EXPECT_EQ(filter.FilterWord("xabycdab"), "x**y****");
  EXPECT_EQ(filter.FilterWord("说坏话"), "说**");
  EXPECT_TRUE(filter.OnValueChanged("xcd"));
  EXPECT_FALSE(filter.OnValueChanged("ac"));
}

TEST(FilterHelp, NamesAreTwelveWide) {
  for (auto [name, fits] : {std::pair("abcdefghijkl", true),
                            {"abcdefghijklm", false},
                            {"枕溪古镇旅人", true},
                            {"枕溪古镇旅人们", false},
                            {"枕溪古镇旅ab", true}})
    EXPECT_EQ(FilterHelp::TextCount12(name), fits) << name;
}

TEST(FilterHelp, ANameNeedsMoreThanBlanks) {
  for (auto [name, blank] :
       {std::pair("", true), {" \t", true}, {"　 ", true}, {" 。", false}, {"阿 蓝", false}})
    EXPECT_EQ(FilterHelp::IsBlank(name), blank) << name;
  EXPECT_EQ(FilterHelp::Trimmed("　阿 蓝 \t"), "阿 蓝");
}

}  // namespace
}  // namespace citywalk
