#pragma once
#include "host/http.hpp"

namespace citywalk {

// Sends a request again and again while the server can't be reached, and twice more when it failed. What it
// refuses is refused. `ask`: every 50th time the visitor is asked to look after the network, and confirms
// before it goes on.
Task<HttpReply> GetPatiently(Scope& scope, HttpRequest request, bool ask);

}  // namespace citywalk
