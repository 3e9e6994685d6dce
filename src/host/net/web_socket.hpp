#pragma once
#include <memory>
#include <string>

#include "host/base/event.hpp"

namespace citywalk {

// One connection for text frames. It opens at once; its callbacks come at the start of a frame, and none
// after its destruction or its owner's.
class WebSocket {
 public:
  explicit WebSocket(std::string address);  // "ws://host:port/path?query", or "wss://…" enciphered
  ~WebSocket();

  enum class State { Connecting, Open, Closing, Closed };
  enum State State() const;
  void Send(std::string text);  // dropped unless it is open
  void Close();

  Callback<> Opened;
  Callback<std::string> Received;
  // One of these comes last
  Callback<int, std::string> Closed;  // code and reason, after a proper farewell
  Callback<std::string> Failed;       // what happened, for the log

 private:
  class Connection;
  std::shared_ptr<Connection> connection_;
};

}  // namespace citywalk
