#pragma once
#include "app/town/records/point_dto.hpp"

namespace citywalk {

// What a point of the line holds is shown as soon as the visitor gets there, unless they only listen
// and haven't asked for it.
void OpenArrival(PointType kind, int reached, bool asked = false);

}  // namespace citywalk
