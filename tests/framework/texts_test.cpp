#include <gtest/gtest.h>

#include "framework/text/comment_text.hpp"
#include "framework/text/digit_to_chn_text.hpp"
#include "framework/text/general_text.hpp"
#include "framework/text/plain_name.hpp"

namespace citywalk {
namespace {

TEST(DigitToChnTextTest, PlainAndMoney) {
  const std::string invalid = "数据无效！";
  struct Case {
    std::string Digits, Plain, Money;
  };
  for (auto& [digits, plain, money] : std::vector<Case>{
           {"0", "零", "零圆整"},
           {"7", "七", "柒圆整"},
           {"10", "十", "壹拾圆整"},
           {"15", "十五", "壹拾伍圆整"},
           {"101", "一百零一", "壹佰零壹圆整"},
           {"1010", "一千零一十", "壹仟零壹拾圆整"},
           {"10001", "一万零一", "壹萬零壹圆整"},
           {"100000", "十万", "壹拾萬圆整"},
           {"1000000", "一百万", "壹佰萬圆整"},
           {"100010000", "一亿零一万", "壹億零壹萬圆整"},
           {"100001000", "一亿零一千", "壹億零壹仟圆整"},
           {"1000000000000", "一万亿", "壹萬億圆整"},
           {"9999999999999999", "九千九百九十九万九千九百九十九亿九千九百九十九万九千九百九十九",
            "玖仟玖佰玖拾玖萬玖仟玖佰玖拾玖億玖仟玖佰玖拾玖萬玖仟玖佰玖拾玖圆整"},
           {"10000000000000000", invalid, invalid},
           {"-12", "负十二", invalid},
           {"12-", "负十二", invalid},
           {"+12", "十二", "壹拾贰圆整"},
           {"00012", "十二", "壹拾贰圆整"},
           {"3.14", "三点一四", "叁圆壹角肆分"},
           {"3.05", "三点零五", "叁圆零伍分"},
           {"0.05", "零点零五", "伍分"},
           {"3.00", "三点零零", "叁圆整"},
           {"0.00", "零点零零", "零圆整"},
           {"1.239", "一点二三九", "壹圆贰角叁分"},
           {".5", "零点五", "伍角"},
           {"12.", "十二", "壹拾贰圆整"},
           {"abc", invalid, invalid},
           {"", invalid, invalid},
           {".", invalid, invalid},
           {"-", invalid, invalid},
           {"1.2.3", invalid, invalid},
           {"-1-", invalid, invalid}}) {
    EXPECT_EQ(DigitToChnText::Convert(digits, false), plain) << digits;
    EXPECT_EQ(DigitToChnText::Convert(digits, true), money) << digits;
  }
}

TEST(CommentTextTest, NobodyPushesTheOthersAway) {
  std::string lines, shown;
  for (int i = 1; i <= 12; ++i) {
    lines += fmt::format("{}\r\n\n", i);
    shown += fmt::format("{}{}", i, i < 10 ? '\n' : ' ');
  }
  EXPECT_EQ(CommentText(lines), shown);
  EXPECT_EQ(CommentText("茶很好 \r\n还会来"), "茶很好 \n还会来");
  std::string word(300, 'a');
  EXPECT_EQ(CommentText(word), word);
  EXPECT_EQ(CommentText(word + "b"), word + "...");
  EXPECT_EQ(PlainName("<size=400>茶\n客"), "＜size=400>茶 客");
  EXPECT_EQ(PlainName(word), std::string(24, 'a') + "...");
}

TEST(GeneralTextTest, SmallNumerals) {
  for (auto& [number, text] : std::map<int, std::string>{{0, "零"},
                                                         {9, "九"},
                                                         {10, "十"},
                                                         {12, "十二"},
                                                         {20, "二十"},
                                                         {35, "三十五"},
                                                         {100, "十"},
                                                         {123, "十二"}})
    EXPECT_EQ(GeneralText::NumberToChinese(number), text);
}

}  // namespace
}  // namespace citywalk
