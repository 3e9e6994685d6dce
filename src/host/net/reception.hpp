#pragma once

namespace citywalk {

// Whether this phone has a network at all. Journeys take it away.
inline bool Reception = true;

}  // namespace citywalk
