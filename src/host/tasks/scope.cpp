#include "host/tasks/scope.hpp"

namespace citywalk {

// The youngest first, as a stack unwinds: who waits for another task of the scope ends before it's woken.
void Scope::End() {
  while (!frames_.Alone()) {
    auto& frame = static_cast<TaskFrame&>(*frames_.previous);
    frame.Leave();
    frame.Ended = true;
    if (frame.Suspended) frame.Handle.destroy();
  }
}

void Scope::Close() {
  closed_ = true;
  End();
}

void Scope::Own(TaskFrame& frame) {
  frame.Ended = closed_;
  if (!closed_) frame.Join(frames_);
}

}  // namespace citywalk
