#pragma once
#include "app/town/records/trigger_dto.hpp"
#include "host/base/event.hpp"
#include "host/tasks/task.hpp"

namespace citywalk {

// Hands the captions of the audio that plays next to their bar: a file, and the audio's length as
// "hours:minutes:seconds:sixtieths". Without a file there are none.
Task<> ProcessAst(std::string ast, std::string stime);

void NoteHeard(const std::string& audio);  // to its end

// Plays what a page tells, with its captions, if there is something. `ended` hears of its end, unless
// something else is played before. Whatever the line's guide still wanted to say gives way. One that `waits`
// hears out who speaks.
Task<> PlayPageAudio(Scope& showing, TriggerInfo page, Callback<> ended = {}, bool waits = false);

}  // namespace citywalk
