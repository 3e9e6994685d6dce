#pragma once
#include "framework/screens/base_component.hpp"
#include "host/base/event.hpp"

namespace citywalk {

// Masks the words of a list in what users write, and measures names.
class FilterHelp : public BaseComponent {
 public:
  inline static Ref<FilterHelp> Instance;

  Task<> InitSentiWords(Callback<> action = {});       // once; the action runs when its file has been read
  std::string FilterWord(std::string text) const;      // stars for each listed word
  bool OnValueChanged(const std::string& text) const;  // contains one
  static std::string_view Trimmed(std::string_view text);  // without blanks at its ends
  static bool IsBlank(std::string_view text) { return Trimmed(text).empty(); }
  static bool TextCount12(std::string_view text);  // at most 12 wide; whatever isn't ASCII counts two

  void OnCreate() override;
  void Loaded() override;
  std::vector<std::string> sentiWords;
};

}  // namespace citywalk
