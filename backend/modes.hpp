#pragma once
#include <functional>
#include <initializer_list>

#include "backend/desk.hpp"

// How a frame of the WebSocket channel gets its answer: by module and mode, in the tables of topics/.
//
//   const Modes room{
//       {"room", "room_check", [](Frame& frame) { frame.Answer("b_room_check"); }},
//   };
//
// What others do comes a while later: `frame.Later(1.5, Join)` calls Join with the same frame then, if the
// connection still stands.
namespace citywalk::backend {
class Call;

// One frame from the app.
class Frame {
 public:
  Frame(std::string_view text, int user, Desk& desk);

  std::string Module, Mode;
  json::value Data;
  int User;                                                    // 0 when the server didn't accept the token
  const json::value& operator[](std::string_view name) const;  // of the data; null when missing
  const json::value& File(std::string_view name) const;        // of data/, named without ".json"
  json::object& Mine(std::string_view name) { return Of(User, name); }  // the user's own copy, which is kept
  json::object& Of(int user, std::string_view name);                    // another one's; refuses visitors
  json::object& Ours(std::string_view name);                            // one copy for all

  Call AsCall();  // by the same user, for what the topics do for requests

  double Now() const;  // by the calendar, so that it goes on when the server starts again
  bool Online(int user) const;
  bool Alone() const;  // nobody else is online

  // In the same module. What one user is told goes out in its order.
  void Tell(int user, std::string_view mode, json::value data = nullptr,
            std::string_view message = "SUCCESS");
  void Answer(std::string_view mode, json::value data = nullptr, std::string_view message = "SUCCESS") {
    Tell(User, mode, std::move(data), message);
  }

  struct Turn {
    double Seconds;
    std::function<void(Frame&)> Play;
  };
  void Later(double seconds, std::function<void(Frame&)> play) {
    Turns.push_back({seconds, std::move(play)});
  }

  void Take(const std::function<void(Frame&)>& play);  // and keep what it changed
  std::vector<std::pair<int, json::object>> Told;      // to whom
  std::vector<Turn> Turns;

 private:
  Desk& desk_;
};

struct Mode {
  const char *Module, *Name;  // the module is empty for those of the channel itself
  std::function<void(Frame&)> Answer;
};
struct Modes {
  Modes(std::initializer_list<Mode> modes);
  static const Mode* Find(std::string_view module, std::string_view name);
};

}  // namespace citywalk::backend
