#pragma once
#include "app/guide/arrival/trigger_dto.hpp"
#include "host/base/event.hpp"
#include "host/tasks/task.hpp"

namespace citywalk {

// Plays what a page tells, with its captions. `ended` hears of its end, unless something else is played
// before.
Task<> PlayPageAudio(TriggerInfo page, Callback<> ended);

}  // namespace citywalk
