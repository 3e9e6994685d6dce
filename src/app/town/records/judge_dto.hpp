#pragma once
#include <boost/describe.hpp>
#include <string>
#include <vector>

namespace citywalk {

// What a suspect says, and the exploration point whose card refutes it.
struct JudgeBubbleDto {
  std::string des, audio;
  int exploration_id = 0;
  int dlgs_id = 0;  // the dialogue that follows
  std::string wrong_tips;
  std::vector<int> show_explore_ids;  // of the other cards that are offered
};
BOOST_DESCRIBE_STRUCT(JudgeBubbleDto, (), (des, audio, exploration_id, dlgs_id, wrong_tips, show_explore_ids))

struct JudgeRoleDto {
  int id = 0;
  std::string name, des, bubble, picture, bgm;
  std::vector<JudgeBubbleDto> bubbles;  // four at most
};
BOOST_DESCRIBE_STRUCT(JudgeRoleDto, (), (id, name, des, bubble, picture, bgm, bubbles))

// A suspect for whom the players of a story vote.
struct VoteRoles {
  int id = 0;  // of the role
  std::string name, des, bubble, picture, bgm, avatar;
};
BOOST_DESCRIBE_STRUCT(VoteRoles, (), (id, name, des, bubble, picture, bgm, avatar))

struct JudgeInfoDto {
  std::string line_name, line_mainclue;
  int right_id = 0;
  std::string right_final_des;
  std::string toast;  // the end of the story
};
BOOST_DESCRIBE_STRUCT(JudgeInfoDto, (), (line_name, line_mainclue, right_id, right_final_des, toast))

// The verdict at a talent point.
struct JudgeDto {
  JudgeInfoDto infos;
  std::vector<JudgeRoleDto> roles;
  std::vector<citywalk::VoteRoles> voteRoles;
};
BOOST_DESCRIBE_STRUCT(JudgeDto, (), (infos, roles, voteRoles))

}  // namespace citywalk
