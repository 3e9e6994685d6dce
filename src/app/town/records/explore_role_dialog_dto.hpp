#pragma once
#include "app/town/records/dialogues.hpp"
#include "net/ask_list.hpp"

namespace citywalk {

// One line of the old format, at exploration points to which no line gives a dialogue.
struct ExploreRoleDialogDto {
  int role_id = 0;  // 0: the figure, else the player
  std::string role_image_name, content;
  std::string effects;  // behind the speaker: "name,animation,seconds until then,x,y|…"
  std::string audio;
};
BOOST_DESCRIBE_STRUCT(ExploreRoleDialogDto, (), (role_id, role_image_name, content, effects, audio))

// The same lines as the dialogue player takes them.
std::vector<SharedDialogLine> ConvertToNowData(const std::vector<std::shared_ptr<ExploreRoleDialogDto>>& old,
                                               const std::string& figure, const std::string& player);

// One of their effects.
struct DialogEffect {
  std::string Name, Animation;
  float Interval = 0;
  int X = 0, Y = 0;
};
std::vector<DialogEffect> ReadEffects(std::string_view effects);  // leaves out what it can't read

}  // namespace citywalk
