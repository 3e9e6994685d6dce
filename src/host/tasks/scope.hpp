#pragma once
#include <coroutine>

#include "host/base/chain.hpp"

namespace citywalk {

class Component;

// One running coroutine, linked into the scope that owns it.
struct TaskFrame : Link {
  std::coroutine_handle<> Handle;
  bool Suspended = false;
  bool Ended = false;  // its scope ended while it ran: it stops at its next co_await
};

// Owns tasks. When it ends, each is destroyed where it waits, and its locals are released.
class Scope {
 public:
  Scope() = default;
  // Ends with the component, before its destructor runs.
  explicit Scope(Component& owner);
  Scope(const Scope&) = delete;
  Scope& operator=(const Scope&) = delete;
  ~Scope() { Close(); }

  // Ends all tasks; new ones may start.
  void End();
  // Ends all tasks for good: later ones run to their first co_await only.
  void Close();
  bool Empty() const { return frames_.Alone(); }

  // For the tasks themselves.
  void Own(TaskFrame& frame);

 private:
  friend class Component;
  struct Place : Link {
    Scope* scope = nullptr;
  };
  Link frames_;
  Place in_component_;
  bool closed_ = false;
};

// Where tasks without an owner live; ends when the host quits.
Scope& HostScope();

}  // namespace citywalk
