#pragma once
#include <optional>
#include <string>

#include "backend/thumbnail.hpp"

namespace citywalk::backend {

// What goes back over a connection.
struct Reply {
  int Status = 200;
  std::string Type = "application/json";
  std::string Body;
  std::string Range = "";                    // of a part: "bytes 0-99/200"
  std::optional<ThumbnailSize> Scaled = {};  // still to be done

  // What a fault makes of it
  double Delay = 0;      // by the app's clock
  bool Dropped = false;  // nothing is sent
  bool Cut = false;      // half of the body is
};

}  // namespace citywalk::backend
