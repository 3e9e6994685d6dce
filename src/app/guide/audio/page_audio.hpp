#pragma once
#include <string>

#include "host/base/event.hpp"
#include "host/tasks/task.hpp"

namespace citywalk {

// Plays what a page tells, with its file of captions. Whatever the line's guide still wanted to say gives
// way. `ended` hears of the end, unless something else is played before.
Task<> PlayPageAudio(Scope& showing, std::string audio, std::string captions, std::string duration,
                     Callback<> ended = {});

}  // namespace citywalk
