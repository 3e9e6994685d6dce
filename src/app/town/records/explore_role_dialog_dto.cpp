#include "app/town/records/explore_role_dialog_dto.hpp"

#include <boost/algorithm/string/classification.hpp>
#include <boost/algorithm/string/split.hpp>

#include "framework/text/comma_list.hpp"
#include "host/base/number.hpp"

namespace citywalk {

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
    auto interval = NumberIn<float>(parts[2]);
    auto x = NumberIn<int>(parts[3]), y = NumberIn<int>(parts[4]);
    if (interval && x && y) read.push_back({parts[0], parts[1], *interval, *x, *y});
  }
  return read;
}

}  // namespace citywalk
