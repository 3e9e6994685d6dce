#pragma once
#include <functional>
#include <string>

#include "host/tasks/task.hpp"

namespace citywalk {

// What the core asks about the visitor. The app fills it at start; without it nobody is logged in.
struct Account {
  std::function<std::string()> Token = [] { return ""; };
  std::function<int()> UserType = [] { return 1; };
  std::function<std::string()> UserName = [] { return ""; };
  // Whether nobody is logged in; `ask` offers the login screen then.
  std::function<bool(bool ask)> IsVisitor = [](bool) { return true; };
  // Whether the server answers.
  std::function<Task<bool>()> IsClient;
  std::function<Task<bool>()> IsReClient;  // the same, for whoever lost it before

  // Forgets the login on this phone and offers the login screen, which says why.
  std::function<void(const std::string& why)> LogoutClearData = [](auto&) {};
  // Checks the login again: connects and opens the main screen, or offers the login screen.
  std::function<void()> SocketReLogin = [] {};

  bool IsLogin() const { return !Token().empty(); }
};

inline Account& account() {
  static Account app;
  return app;
}

}  // namespace citywalk
