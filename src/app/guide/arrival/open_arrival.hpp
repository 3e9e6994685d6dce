#pragma once
#include "app/town/records/point_dto.hpp"

namespace citywalk {

// Shows what a point of the line holds. Whoever only listens, and hasn't asked for it, hears a station's
// pages instead.
void OpenArrival(PointType kind, int reached, bool asked = false);

}  // namespace citywalk
