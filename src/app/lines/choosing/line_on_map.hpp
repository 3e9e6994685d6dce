#pragma once
#include <string>

#include "host/base/event.hpp"

namespace citywalk {

// For all lists from which a line is opened and closed.

// Lines are played where they take place: who is elsewhere learns so before one opens. `onMap`: it lies in
// the area that the map shows.
void ExplainLineOnSite(bool onMap, const std::string& startPoint, Callback<> play);
// Takes the chosen line from the map, which then shows the whole area unless the visitor's view is kept.
void TakeLineFromMap(bool wholeArea = true);
// The same for who goes over to another line or area. Fellow players hear that the visitor is gone.
void CloseLineAndRoom();

}  // namespace citywalk
