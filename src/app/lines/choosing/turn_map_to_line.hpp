#pragma once

namespace citywalk {

// The map comes into view and goes over to the line that has just been chosen; all pages on the way there
// close.
void TurnMapToLine();

}  // namespace citywalk
