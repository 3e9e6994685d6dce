#pragma once
#include <concepts>
#include <coroutine>
#include <exception>
#include <memory>
#include <optional>
#include <utility>

#include "host/tasks/scope.hpp"

namespace citywalk {

// Thrown at the wait for a task that was ended. No std::exception, so that ordinary handlers let it pass.
struct Cancelled {};

// What a task leaves behind: its value, error or end, and who waits for it.
class TaskState {
 public:
  enum class Status { Running, Done, Failed, Cancelled };

  ~TaskState();
  void Finish(Status status, std::exception_ptr error = nullptr);
  // Wakes the waiters in the next frame, since whoever ends a task may be a destructor.
  static void Cancel(const std::shared_ptr<TaskState>& state);
  static void WakeCancelled();
  // Throws what the task ended with, if it did not end well.
  void Check();
  static void Stop(const std::shared_ptr<TaskState>& state);

  Status Result = Status::Running;
  TaskFrame* Frame = nullptr;
  Link Waiters;

 private:
  std::exception_ptr error_;
  bool seen_ = false;
};

// A coroutine that waits for something: whoever wakes it resumes `Handle`.
struct Waiter : Link {
  std::coroutine_handle<> Handle;
};

template <class T>
struct TaskResult : TaskState {
  std::optional<T> Value;
};
template <>
struct TaskResult<void> : TaskState {};

namespace task_detail {
template <class T, bool routine>
struct Promise;
}

// An operation that goes on over several frames. It starts at once and belongs to the Scope among its
// arguments, else to the component whose method it is, else to the host. Letting go of the Task stops
// nothing.
template <class T = void, bool routine = false>
class Task {
 public:
  using promise_type = task_detail::Promise<T, routine>;
  Task() = default;
  explicit Task(std::shared_ptr<TaskResult<T>> state) : state_(std::move(state)) {}
  bool operator==(const Task&) const = default;  // the same operation

  bool Running() const { return state_ && state_->Result == TaskState::Status::Running; }
  bool Done() const { return state_ && state_->Result == TaskState::Status::Done; }
  // Of one that is done.
  const auto& Value() const { return *state_->Value; }
  void Stop() {
    if (Running()) TaskState::Stop(state_);
  }

  struct Awaiter : Waiter {
    std::shared_ptr<TaskResult<T>> state;
    bool waited = false;
    explicit Awaiter(std::shared_ptr<TaskResult<T>> s) : state(std::move(s)) {}
    bool await_ready() { return state->Result != TaskState::Status::Running; }
    void await_suspend(std::coroutine_handle<> handle) {
      waited = true;
      Handle = handle;
      Join(state->Waiters);
    }
    T await_resume() {
      state->Check();
      if constexpr (!std::is_void_v<T>) {
        // Whoever wakes a waiter holds the state too; beside these two nobody can ask for the value again.
        bool last = state.use_count() == (waited ? 2 : 1);
        if constexpr (std::copy_constructible<T>)
          if (!last) return *state->Value;
        return std::move(*state->Value);
      }
    }
  };
  Awaiter operator co_await() const& { return Awaiter(state_); }
  Awaiter operator co_await() && { return Awaiter(std::move(state_)); }

 private:
  std::shared_ptr<TaskResult<T>> state_;
};

// A task that also ends when its node becomes inactive.
using Routine = Task<void, true>;

// Completed by hand: what callbacks and replies turn into tasks. If all copies go without an answer, the wait
// ends as cancelled.
template <class T = void>
class TaskSource {
 public:
  TaskSource() : answer_(std::make_shared<Answer>()) {}
  Task<T> Get() const { return Task<T>(answer_->state); }
  bool Waiting() const { return answer_->state->Result == TaskState::Status::Running; }
  // Somebody still holds or awaits a task of it.
  bool Wanted() const { return answer_->state.use_count() > 1; }
  template <class... V>
  void Finish(V&&... value) const {
    if (!Waiting()) return;
    auto state = answer_->state;
    if constexpr (!std::is_void_v<T>) state->Value.emplace(std::forward<V>(value)...);
    state->Finish(TaskState::Status::Done);
  }
  void Fail(std::exception_ptr error) const {
    if (auto state = answer_->state; Waiting()) state->Finish(TaskState::Status::Failed, std::move(error));
  }
  void Cancel() const {
    if (Waiting()) TaskState::Cancel(answer_->state);
  }

 private:
  struct Answer {
    std::shared_ptr<TaskResult<T>> state = std::make_shared<TaskResult<T>>();
    ~Answer() {
      if (state->Result == TaskState::Status::Running) TaskState::Cancel(state);
    }
  };
  std::shared_ptr<Answer> answer_;
};

namespace task_detail {

template <class T>
concept OwnsTasks = requires(T& owner) {
  { owner.Tasks() } -> std::same_as<Scope&>;
};
template <class T>
concept OwnsRoutines = requires(T& owner) {
  { owner.Routines() } -> std::same_as<Scope&>;
};

template <class Argument>
Scope* ScopeIn(Argument& argument) {
  if constexpr (std::is_same_v<Argument, Scope>) return &argument;
  return nullptr;
}

template <bool routine, class First>
Scope& ScopeOf(First& first) {
  if constexpr (routine && OwnsRoutines<First>)
    return first.Routines();
  else if constexpr (OwnsTasks<First>)
    return first.Tasks();
  else
    return HostScope();
}

template <bool routine>
Scope& FindScope() {
  return HostScope();
}
template <bool routine, class First, class... Rest>
Scope& FindScope(First& first, Rest&... rest) {
  Scope* given = ScopeIn(first);
  ((given = given ? given : ScopeIn(rest)), ...);
  return given ? *given : ScopeOf<routine>(first);
}

// Stands around every awaiter: a task whose scope has ended while it ran stops here.
template <class Inner>
struct Stop {
  Inner inner;
  TaskFrame& frame;
  bool await_ready() { return !frame.Ended && inner.await_ready(); }
  void await_suspend(std::coroutine_handle<> handle) {
    if (frame.Ended) return handle.destroy();
    frame.Suspended = true;
    inner.await_suspend(handle);
  }
  decltype(auto) await_resume() {
    frame.Suspended = false;
    return inner.await_resume();
  }
};

template <class A>
decltype(auto) AwaiterOf(A&& awaitable) {
  if constexpr (requires { std::forward<A>(awaitable).operator co_await(); })
    return std::forward<A>(awaitable).operator co_await();
  else
    return static_cast<A&&>(awaitable);
}

// The frame goes first, so that its guards are down when the waiter goes on.
struct End {
  bool await_ready() noexcept { return false; }
  template <class P>
  void await_suspend(std::coroutine_handle<P> handle) noexcept {
    auto state = handle.promise().state;
    auto status = handle.promise().status;
    auto error = std::move(handle.promise().error);
    handle.promise().state.reset();
    state->Frame = nullptr;
    handle.destroy();
    if (status == TaskState::Status::Cancelled)
      TaskState::Cancel(state);
    else
      state->Finish(status, std::move(error));
  }
  void await_resume() noexcept {}
};

template <class T, bool routine>
struct PromiseBase : TaskFrame {
  std::shared_ptr<TaskResult<T>> state = std::make_shared<TaskResult<T>>();
  TaskState::Status status = TaskState::Status::Done;
  std::exception_ptr error;

  template <class... A>
  explicit PromiseBase(A&... arguments) {
    FindScope<routine>(arguments...).Own(*this);
    state->Frame = this;
  }
  ~PromiseBase() {
    if (!state) return;
    state->Frame = nullptr;
    TaskState::Cancel(state);
  }
  std::suspend_never initial_suspend() noexcept { return {}; }
  End final_suspend() noexcept { return {}; }
  void unhandled_exception() {
    try {
      throw;
    } catch (const Cancelled&) {
      status = TaskState::Status::Cancelled;
    } catch (...) {
      status = TaskState::Status::Failed;
      error = std::current_exception();
    }
  }
  template <class A>
  auto await_transform(A&& awaitable) {
    using Inner = decltype(AwaiterOf(std::forward<A>(awaitable)));  // by reference when it awaits by itself
    return Stop<Inner>{AwaiterOf(std::forward<A>(awaitable)), *this};
  }
};

template <class T, bool routine>
struct Promise : PromiseBase<T, routine> {
  template <class... A>
  explicit Promise(A&... arguments) : PromiseBase<T, routine>(arguments...) {
    static_assert((!std::is_const_v<A> && ...),
                  "a task outlives what a const reference may point to: take a value");
  }
  Task<T, routine> get_return_object() {
    this->Handle = std::coroutine_handle<Promise>::from_promise(*this);
    return Task<T, routine>(this->state);
  }
  template <class V>
  void return_value(V&& value) {
    this->state->Value.emplace(std::forward<V>(value));
  }
};

template <bool routine>
struct Promise<void, routine> : PromiseBase<void, routine> {
  template <class... A>
  explicit Promise(A&... arguments) : PromiseBase<void, routine>(arguments...) {
    static_assert((!std::is_const_v<A> && ...),
                  "a task outlives what a const reference may point to: take a value");
  }
  Task<void, routine> get_return_object() {
    this->Handle = std::coroutine_handle<Promise>::from_promise(*this);
    return Task<void, routine>(this->state);
  }
  void return_void() {}
};

// A record has no handle that would read as null, so nobody can tell when it has gone.
template <class T>
constexpr bool kToRecord = false;
template <class T>
requires requires { sizeof(T); }
constexpr bool kToRecord<T&> = std::is_class_v<T> && std::is_aggregate_v<T>;

}  // namespace task_detail

}  // namespace citywalk

template <class T, bool routine, class... A>
struct std::coroutine_traits<citywalk::Task<T, routine>, A...> {
  static_assert((!citywalk::task_detail::kToRecord<A> && ...),
                "a task outlives the record that a reference points to: take a value or a shared pointer");
  using promise_type = citywalk::task_detail::Promise<T, routine>;
};
