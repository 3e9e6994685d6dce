#pragma once
#include "host/http.hpp"

namespace citywalk {

struct Patience {
  std::function<bool()> Wanted = [] { return true; };  // somebody still waits for the answer
  int ServerErrors = 2;                                // so often it's sent again when the server failed
  int Losses = 2;   // and so often when it was reached, but no whole answer came
  bool Ask = true;  // the visitor looks after the network when it stays away
};

// Sends a request again and again while the server can't be reached, and a few times when it was reached but
// failed. What it refuses is refused. A request that changes something goes out once, unless it surely never
// left.
Task<HttpReply> SendPatiently(Scope& scope, HttpRequest request, Patience patience = {});

}  // namespace citywalk
