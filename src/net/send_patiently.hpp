#pragma once
#include <limits>

#include "host/net/http.hpp"

namespace citywalk {

// Seconds without a sign of the server, after which a request that changes nothing is better sent anew.
constexpr double kSilence = 15;

constexpr std::int64_t kLargestRecord = 4 << 20;  // bytes of a reply that is read as records or text

struct Patience {
  std::function<bool()> Wanted = [] { return true; };  // somebody still waits for the answer
  int ServerErrors = 2;                                // so often it's sent again when the server failed
  int Losses = 2;    // and so often when it was reached, but no whole answer came
  int Silences = 1;  // or no sign of one for so long that the visitor has waited enough
  bool Ask = true;   // the visitor looks after the network when it stays away
  double Longest = std::numeric_limits<double>::infinity();  // seconds, then it isn't sent again
};

// Sends a request again and again while the server can't be reached, and a few times when it was reached but
// failed. What it refuses is refused. A request that changes something goes out once, unless it surely never
// left.
Task<HttpReply> SendPatiently(Scope& scope, HttpRequest request, Patience patience = {});

}  // namespace citywalk
