/*
 * Turns a decimal number given as text into Chinese numerals, either as it is read or as a sum of
 * money. Parse checks the text and splits it into sign, integral part and fraction; Plain or Money
 * puts the pieces together, and both leave the integral part to Integral with their own table of
 * numerals. The parts are views into the caller's text, which must outlive them.
 */
#include "framework/text/digit_to_chn_text.hpp"

#include <algorithm>
#include <array>
#include <cctype>
#include <optional>

namespace citywalk {
namespace {

struct Numerals {
  std::array<const char*, 10> Digits;
  std::array<const char*, 4> Places;  // within four digits, from the last one
  std::array<const char*, 4> Groups;  // behind four digits, from the last ones
};
constexpr Numerals kPlain{{"零", "一", "二", "三", "四", "五", "六", "七", "八", "九"},
                          {"", "十", "百", "千"},
                          {"", "万", "亿", "万"}};
constexpr Numerals kMoney{{"零", "壹", "贰", "叁", "肆", "伍", "陆", "柒", "捌", "玖"},
                          {"", "拾", "佰", "仟"},
                          {"", "萬", "億", "萬"}};

struct Number {
  bool Negative = false, HasPoint = false;
  std::string_view Integral, Fraction;
};

std::optional<Number> Parse(std::string_view text, bool money) {
  Number number;
  auto is_sign = [](char c) { return c == '+' || c == '-'; };
  // One sign is taken, in front or else behind, so "5-" is negative five. A second one, as in
  // "-5-", fails the digit check.
  if (!text.empty() && is_sign(text.front())) {
    number.Negative = text.front() == '-';
    text.remove_prefix(1);
  } else if (!text.empty() && is_sign(text.back())) {
    number.Negative = text.back() == '-';
    text.remove_suffix(1);
  }
  size_t point = std::min(text.find('.'), text.size());
  number.HasPoint = point < text.size();
  number.Integral = text.substr(0, point);
  number.Fraction = text.substr(std::min(point + 1, text.size()));

  auto digits = [](std::string_view part) {
    return std::all_of(part.begin(), part.end(), [](unsigned char c) { return std::isdigit(c); });
  };
  // "5." and ".5" pass, while an empty text or a lone point has no digit and is refused.
  if (!digits(number.Integral) || !digits(number.Fraction) ||
      number.Integral.size() + number.Fraction.size() == 0)
    return std::nullopt;
  size_t leading = std::min(number.Integral.find_first_not_of('0'), number.Integral.size());
  // Four group names of four digits each reach sixteen digits; leading zeros don't count.
  if (number.Integral.size() - leading > 16) return std::nullopt;
  // A negative sum is refused, but "-0.00" passes because nothing except zeros and the point is
  // left.
  if (money && number.Negative && text.find_first_not_of("0.") != text.npos) return std::nullopt;
  return number;
}

// Zeros between two digits are read once, those before a 万 or 亿 or at the end not at all.
std::string Integral(std::string_view digits, const Numerals& names) {
  digits.remove_prefix(std::min(digits.find_first_not_of('0'), digits.size()));
  if (digits.empty()) return names.Digits[0];
  std::string text;
  bool zero = false, group_has_digits = false;
  // A zero is only remembered and written before the next digit. 100203 becomes 一十万零二百零三: the zero
  // before 万 is dropped with the group's name, the other two are read.
  for (size_t i = 0; i < digits.size(); ++i) {
    size_t place = digits.size() - 1 - i;
    if (digits[i] == '0') {
      zero = true;
    } else {
      if (zero) text += names.Digits[0];
      (text += names.Digits[static_cast<size_t>(digits[i] - '0')]) += names.Places[place % 4];
      zero = false;
      group_has_digits = true;
    }
    if (place % 4) continue;
    // 亿 stands behind its group even when only the 万 before it counts something; an empty 万 is a zero.
    bool named = group_has_digits || place == 8;
    if (named) text += names.Groups[place / 4];
    // In 100000003 the group of 万 is empty, so its zero carries on and gives 一亿零三.
    zero = !named;
    group_has_digits = false;
  }
  return text;
}

// Tenths and hundredths; what follows is dropped.
std::string MoneyFraction(std::string_view digits) {
  // There must be at least one digit, which Money makes sure of. "05" gives 零伍分, "509" gives 伍角
  // and "00" nothing.
  int tenths = digits[0] - '0', hundredths = digits.size() > 1 ? digits[1] - '0' : 0;
  std::string text;
  if (tenths)
    (text += kMoney.Digits[static_cast<size_t>(tenths)]) += "角";
  else if (hundredths)
    text += "零";
  if (hundredths) (text += kMoney.Digits[static_cast<size_t>(hundredths)]) += "分";
  return text;
}

std::string Plain(const Number& number) {
  std::string text = Integral(number.Integral, kPlain);
  // Only a leading 一十 is shortened: 12 is 十二, but 112 stays 一百一十二. This has to precede the minus,
  // which would hide the start.
  if (text.starts_with("一十")) text.erase(0, std::string_view("一").size());
  if (number.Negative) text.insert(0, "负");
  if (!number.Fraction.empty()) text += "点";
  for (char digit : number.Fraction) text += kPlain.Digits[static_cast<size_t>(digit - '0')];
  return text;
}

std::string Money(const Number& number) {
  bool no_yuan = number.Integral.find_first_not_of('0') == number.Integral.npos;
  std::string yuan = no_yuan ? "" : Integral(number.Integral, kMoney) + "圆";
  std::string rest = number.Fraction.empty() ? "" : MoneyFraction(number.Fraction);
  if (rest.empty()) return no_yuan ? "零圆整" : yuan + "整";
  // The 零 only links 圆 to 分: 3.05 is 叁圆零伍分, but 0.05 is just 伍分.
  if (no_yuan && rest.starts_with("零")) rest.erase(0, std::string_view("零").size());
  return yuan + rest;
}

}  // namespace

std::string DigitToChnText::Convert(std::string_view strDigit, bool bToRMB) {
  auto number = Parse(strDigit, bToRMB);
  if (!number) return "数据无效！";
  return bToRMB ? Money(*number) : Plain(*number);
}

}  // namespace citywalk
