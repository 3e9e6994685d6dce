/*
 * Settles a task's state and wakes whoever waits for it: Finish resumes the waiters on the spot,
 * whereas Cancel queues the state until WakeCancelled runs.
 */
#include "host/tasks/task.hpp"

#include <vector>

#include "host/base/log.hpp"

namespace citywalk {
namespace {
std::vector<std::shared_ptr<TaskState>> cancelled;
}

TaskState::~TaskState() {
  if (error_ && !seen_) LogError("a task failed: {}", Describe(error_));
}

// The caller holds the state, so that it outlives what its waiters do.
void TaskState::Finish(Status status, std::exception_ptr error) {
  Result = status;
  error_ = std::move(error);
  Link woken;
  woken.Take(Waiters);
  while (!woken.Alone()) {
    auto& waiter = static_cast<Waiter&>(*woken.next);
    waiter.Leave();
    waiter.Handle.resume();
  }
}

void TaskState::Cancel(const std::shared_ptr<TaskState>& state) {
  state->Result = Status::Cancelled;
  if (!state->Waiters.Alone()) cancelled.push_back(state);
}

void TaskState::WakeCancelled() {
  // The queue is emptied before anyone is woken, so what a woken waiter cancels is left for the
  // next call.
  for (auto& state : std::exchange(cancelled, {})) state->Finish(Status::Cancelled);
}

void TaskState::Check() {
  if (Result == Status::Cancelled) throw Cancelled{};
  if (!error_) return;
  seen_ = true;
  std::rethrow_exception(error_);
}

void TaskState::Stop(const std::shared_ptr<TaskState>& state) {
  TaskFrame* frame = state->Frame;
  if (!frame) return Cancel(state);
  frame->Leave();
  frame->Ended = true;
  // Destroying the frame runs its promise's destructor, which cancels the state. A coroutine that
  // is running just now stops at its next co_await.
  if (frame->Suspended) frame->Handle.destroy();
}

}  // namespace citywalk
