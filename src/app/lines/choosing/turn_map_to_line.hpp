#pragma once

namespace citywalk {

// The map comes into view and goes over to the line that has just been chosen; all pages on the way there
// close.
void TurnMapToLine();

// The same for a line as it is, though it was put together before, and for one that was closed on the way
void StartLine(int userLineId, int start);
void GoOnWithLine(int userLineId);

}  // namespace citywalk
