#pragma once
#include <optional>
#include <string>

#include "host/data/json.hpp"

namespace citywalk {

// The one shape of a message on the WebSocket channel, in both directions.
struct SocketDataDto {
  bool status = false;
  std::optional<std::string> message, mode, module;  // without a module: a mode of the channel itself
  JsonValue data;                                    // the record of the mode
  int code = 0;
};
BOOST_DESCRIBE_STRUCT(SocketDataDto, (), (status, message, mode, module, data, code))

}  // namespace citywalk
