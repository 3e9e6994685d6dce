#pragma once
#include <array>
#include <string>
#include <utility>

namespace citywalk {

// The texts in which the screens show an enumeration's values. They stand beside the enumeration:
//
//   constexpr auto Descriptions(FoodStatus) {
//     return EnumTexts<FoodStatus>({{FoodStatus::Used, "已使用"}, {FoodStatus::Overdue, "已过期"}});
//   }
template <class E, std::size_t count>
constexpr auto EnumTexts(const std::pair<E, const char*> (&texts)[count]) {
  return std::to_array(texts);
}

class EnumExtension {
 public:
  // Empty for a value without a text
  template <class E>
  static std::string GetDescription(E value) {
    for (auto& [member, text] : Descriptions(value))
      if (member == value) return text;
    return "";
  }
};

}  // namespace citywalk
