#pragma once
#include <functional>
#include <string>

namespace citywalk::backend {

// What goes back over a connection.
struct Reply {
  int Status = 200;
  std::string Type = "application/json";
  std::string Body;
  std::string Range = "";  // of a part: "bytes 0-99/200"
  // What a picture still needs; takes longer than a frame of the app may
  std::function<std::string(std::string body)> Finish = nullptr;

  // What a fault makes of it
  double Delay = 0;      // by the app's clock
  bool Dropped = false;  // nothing is sent
  bool Cut = false;      // half of the body is
};

}  // namespace citywalk::backend
