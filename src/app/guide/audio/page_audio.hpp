#pragma once
#include "app/guide/arrival/trigger_dto.hpp"
#include "host/base/event.hpp"
#include "host/tasks/task.hpp"

namespace citywalk {

// Plays what a page tells, with its captions, if there is something. `ended` hears of its end, unless
// something else is played before. Whatever the line's guide still wanted to say gives way.
Task<> PlayPageAudio(Scope& showing, TriggerInfo page, Callback<> ended = {});

}  // namespace citywalk
