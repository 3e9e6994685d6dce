#pragma once
#include <atomic>
#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "host/tasks/arrivals.hpp"
#include "host/tasks/task.hpp"

namespace citywalk {

// A few threads for pure work on bytes: decoding, hashing, unpacking. The results come at the start of a
// frame, in the order in which the work was given out.
//
//   auto picture = co_await host().Workers.Run([bytes] { return DecodePicture(bytes); });
class Workers final : public Outside {
 public:
  Workers() = default;
  ~Workers() override;

  // The work may touch nothing but what it holds. What it throws is thrown at the wait.
  template <class Work>
  [[nodiscard]] Task<std::invoke_result_t<Work>> Run(Work work) {
    auto job = std::make_unique<JobOf<Work>>(std::move(work));
    auto result = job->answer.Get();
    start(std::move(job));
    return result;
  }
  bool Busy() const { return !jobs_.empty(); }  // some results haven't come yet

  bool Poll() override;
  void Deliver() override;

 private:
  struct Job {
    virtual ~Job() = default;
    virtual void Work() = 0;    // on a worker
    virtual void Finish() = 0;  // on the app's thread
    std::atomic<bool> done = false;
  };
  template <class F>
  struct JobOf : Job {
    explicit JobOf(F f) : work(std::move(f)) {}
    void Work() override try { result.emplace(work()); } catch (...) {
      error = std::current_exception();
    }
    void Finish() override { error ? answer.Fail(error) : answer.Finish(std::move(*result)); }

    F work;
    std::optional<std::invoke_result_t<F>> result;
    std::exception_ptr error;
    TaskSource<std::invoke_result_t<F>> answer;
  };
  void start(std::unique_ptr<Job> job);
  void work();

  std::deque<std::unique_ptr<Job>> jobs_;  // in the order of their start
  std::ptrdiff_t arrived_ = 0;             // so many were done when we last looked
  std::deque<Job*> waiting_;               // for a thread
  std::mutex lock_;                        // for waiting_ and ending_
  std::condition_variable more_;
  bool ending_ = false;
  std::vector<std::thread> threads_;
};

}  // namespace citywalk
