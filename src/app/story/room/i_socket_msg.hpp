#pragma once
#include <map>
#include <string_view>

#include "app/town/lines/line_service.hpp"
#include "app/town/records/story_messages.hpp"
#include "net/socket_data_dto.hpp"

namespace citywalk {

// What the app does when the server tells something of a story: a table of modes for each module.
struct ISocketMsg {
  using Act = void (*)(const SocketDataDto& frame);
  const char* Name;
  std::map<std::string_view, Act> Modes;

  void DoProcessResult(const SocketDataDto& frame) const {
    if (frame.module != Name) return;
    auto act = Modes.find(frame.mode.value_or(""));
    if (act != Modes.end()) act->second(frame);
  }
};
extern const ISocketMsg SocketModuleRoom, SocketModulePoll, SocketModuleMap, SocketModuleTrade;

namespace socket_detail {
template <class Record>
void Pass(const SocketDataDto& frame, void (*act)(const Record&)) {
  if (auto record = frame.data.As<Record>()) act(*record);
}
}  // namespace socket_detail

inline bool Succeeded(const SocketDataDto& frame) { return frame.message == "SUCCESS"; }

// Hands on the frame's data as the record that the function takes.
template <auto act>
void With(const SocketDataDto& frame) {
  socket_detail::Pass(frame, act);
}
template <auto act>
void OnSuccess(const SocketDataDto& frame) {
  if (Succeeded(frame)) socket_detail::Pass(frame, act);
}

}  // namespace citywalk
