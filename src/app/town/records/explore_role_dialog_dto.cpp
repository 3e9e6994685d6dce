#include "app/town/records/explore_role_dialog_dto.hpp"

#include <boost/algorithm/string/classification.hpp>
#include <boost/algorithm/string/split.hpp>
#include <charconv>

#include "framework/text/comma_list.hpp"

namespace citywalk {
namespace {

template <class Number>
bool Read(const std::string& text, Number& number) {
  auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  return error == std::errc() && end == text.data() + text.size();
}

}  // namespace

std::vector<SharedDialogLine> ConvertToNowData(const std::vector<std::shared_ptr<ExploreRoleDialogDto>>& old,
                                               const std::string& figure, const std::string& player) {
  std::vector<SharedDialogLine> lines;
  for (auto& said : old)
    lines.push_back(std::make_shared<ExploreRoleDialogDtoNew>(
        ExploreRoleDialogDtoNew{.role_name = said->role_id == 0 ? figure : player,
                                .role_dialog_image = said->role_image_name,
                                .content = said->content,
                                .audio = said->audio,
                                .status = 1,
                                .pos = said->role_id == 0 ? 1 : 2,
                                .isOld = true,
                                .oldEffects = said->effects}));
  return lines;
}

std::vector<DialogEffect> ReadEffects(std::string_view effects) {
  std::vector<std::string> entries;
  boost::split(entries, effects, boost::is_any_of("|"));
  std::vector<DialogEffect> read;
  for (auto& entry : entries) {
    auto parts = SplitAtCommas(entry);
    if (parts.size() < 5) continue;
    DialogEffect effect{.Name = parts[0], .Animation = parts[1]};
    if (Read(parts[2], effect.Interval) && Read(parts[3], effect.X) && Read(parts[4], effect.Y))
      read.push_back(std::move(effect));
  }
  return read;
}

}  // namespace citywalk
