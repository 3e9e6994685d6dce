#include "framework/text/filter_help.hpp"

#include <ranges>

#include "assets/resource_service.hpp"
#include "framework/developer/debugger.hpp"
#include "framework/kernel/core.hpp"
#include "host/base/utf16.hpp"

namespace citywalk {
HOST_COMPONENT(FilterHelp);

void FilterHelp::OnCreate() { Instance = this; }

// With the rotated test map the main scene loads them.
void FilterHelp::Loaded() {
  if (!Core::Instance || Core::Instance->IMapState != 1) InitSentiWords();
}

// Separated by commas and nothing else; doubled commas leave empty entries, which match nothing.
Task<> FilterHelp::InitSentiWords(Callback<> action) {
  if (!sentiWords.empty()) co_return;
  std::string text = co_await ResourceService::Instance->LoadTxt("SensitiveWords1");
  action();
  sentiWords.clear();
  for (auto word : text | std::views::split(',')) sentiWords.emplace_back(word.begin(), word.end());
}

std::string FilterHelp::FilterWord(std::string text) const {
  for (auto& word : sentiWords) {
    if (word.empty()) continue;
    std::string stars(Utf16Length(word), '*');
    for (size_t at = 0; (at = text.find(word, at)) != text.npos; at += stars.size())
      text.replace(at, word.size(), stars);
  }
  return text;
}

bool FilterHelp::OnValueChanged(const std::string& text) const {
  for (auto& word : sentiWords) {
    if (word.empty() || text.find(word) == text.npos) continue;
    Debugger::Log("包含敏感词汇:{},需要进行替换", word);
    return true;
  }
  return false;
}

std::string_view FilterHelp::Trimmed(std::string_view text) {
  const char *begin = nullptr, *end = nullptr;
  for (std::string_view rest = text; !rest.empty();) {
    const char* at = rest.data();
    char32_t character = TakeCharacter(rest);
    bool blank = character <= ' ' || character == 0xA0 || character == 0x3000 ||
                 (character >= 0x2000 && character <= 0x200F);
    if (blank) continue;
    if (!begin) begin = at;
    end = rest.data();
  }
  return {begin, end};
}

bool FilterHelp::TextCount12(std::string_view text) {
  int width = 0;
  while (!text.empty()) {
    char32_t character = TakeCharacter(text);
    width += character < 128 ? 1 : 2 * Utf16Units(character);
  }
  return width <= 12;
}

}  // namespace citywalk
