#pragma once
#include "app/town/records/figure_dto.hpp"

namespace citywalk {

// One page of what a point has to tell.
struct TriggerInfo {
  std::string image, intro, title;
  int listorder = 0;
  std::string audio;
  std::string letter_url;  // captions of the audio
  std::string duration;    // "hours:minutes:seconds:sixtieths"; "0" or empty when unknown
};
BOOST_DESCRIBE_STRUCT(TriggerInfo, (), (image, intro, title, listorder, audio, letter_url, duration))

// The choices of a quiz; an empty one isn't offered.
struct Options {
  std::string A, B, C, D;
};
BOOST_DESCRIBE_STRUCT(Options, (), (A, B, C, D))

// What the arrival at a point opens.
struct TriggerBehavior {
  enum Type { Pages = 1, Mission, TypedQuiz, Collection, ChoiceQuiz, Verdict, Dialogue, Vote };
  int id = 0;
  int trigger_type = 0;
  int button_func = 0;  // of the mission: 2 opens a point on the map, 3 shows the line's cards
  int poi_type = 0;     // of that point: 1 place, 3 station, 4 talent, else an exploration point
  int poi_point = 0;
  int pack_type = 0;
  std::optional<std::vector<SharedFigure>> props;  // the cards that are asked for
  std::string question, answer, feedback;
  std::optional<citywalk::Options> options;
  std::string clues;   // revealed when it is done
  std::string prompt;  // told on request
  std::string right_audio, letter_url, duration;
  std::string un_name, un_image, un_collect;  // shown until it is done
  bool HasJudge() const { return trigger_type == Verdict || trigger_type == Vote; }
  bool HasTask() const {
    return trigger_type == TypedQuiz || trigger_type == Collection || trigger_type == ChoiceQuiz;
  }
};
BOOST_DESCRIBE_STRUCT(TriggerBehavior, (),
                      (id, trigger_type, button_func, poi_type, poi_point, pack_type, props, question, answer,
                       feedback, options, clues, prompt, right_audio, letter_url, duration, un_name, un_image,
                       un_collect))
using TriggerPages = std::optional<std::vector<TriggerInfo>>;

}  // namespace citywalk
