#pragma once
#include "host/http.hpp"

namespace citywalk {

struct Patience {
  std::function<bool()> Wanted = [] { return true; };  // somebody still waits for the answer
  int ServerErrors = 2;                                // so often it's sent again when the server failed
  bool Ask = true;  // every 50th time the visitor looks after the network before it goes on
};

// Sends a request again and again while the server can't be reached, and a few times when the server failed.
// What it refuses is refused. A request that changes something goes out once, unless it surely never left.
Task<HttpReply> SendPatiently(Scope& scope, HttpRequest request, Patience patience = {});

}  // namespace citywalk
