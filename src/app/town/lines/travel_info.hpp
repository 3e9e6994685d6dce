#pragma once
#include <memory>

#include "app/town/records/guide_audio.hpp"

namespace citywalk {

using TalentInfo = Talent;

// A role of a story for several players.
struct PlayerDto {
  int id = 0;
  std::string name, intro;
  int is_suspect = 0;
  bool is_murder = false;
  std::string avatar, detail_image;
};
BOOST_DESCRIBE_STRUCT(PlayerDto, (), (id, name, intro, is_suspect, is_murder, avatar, detail_image))

// What the chosen line says at its start, and who may play it.
struct TravelInfoDto {
  std::string welcome_audio, intro_audio, not_arrive_audio;
  std::string step_image, required, note;  // while the visitor isn't there
  std::string welcome;                     // on arrival
  std::string voice_url;
  int min_player_num = 0, max_player_num = 0;  // 2 and more: a story for several
  std::string muti_des, scene_answer_des;
  int muti_type = 0;
  int tline_id = 0;
  std::vector<PlayerDto> play_role;
  std::string role_audio, pos_in_unity_map;
  std::string SceneName;  // of the current area
};
BOOST_DESCRIBE_STRUCT(TravelInfoDto, (),
                      (welcome_audio, intro_audio, not_arrive_audio, step_image, required, note, welcome,
                       voice_url, min_player_num, max_player_num, muti_des, scene_answer_des, muti_type,
                       tline_id, play_role, role_audio, pos_in_unity_map, SceneName))

}  // namespace citywalk
