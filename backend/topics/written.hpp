#pragma once
#include "backend/requests.hpp"

namespace citywalk::backend {

// Comments and reviews. What visitors write is kept apart from the town's own file, which people go on
// editing.
json::array AllWritten(Call& call, const char* file);                            // the newest first
json::object& Write(Call& call, const char* file, const json::object& written);  // by this user, now
void SignWritten(Call& call, const json::value& as);  // all by this user, as this profile

}  // namespace citywalk::backend
