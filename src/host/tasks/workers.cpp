#include "host/tasks/workers.hpp"

#include <SDL2/SDL_thread.h>

namespace citywalk {

Workers::~Workers() {
  {
    std::lock_guard lock(lock_);
    ending_ = true;
    waiting_.clear();
  }
  more_.notify_all();
  for (auto& thread : threads_) thread.join();
}

void Workers::start(std::unique_ptr<Job> job) {
  constexpr int kThreads = 2;
  while (threads_.size() < kThreads)
    threads_.emplace_back([this] {
      work();
      SDL_TLSCleanup();  // its errors, kept for each thread
    });
  {
    std::lock_guard lock(lock_);
    waiting_.push_back(job.get());
  }
  jobs_.push_back(std::move(job));
  more_.notify_one();
}

void Workers::work() {
  std::unique_lock lock(lock_);
  while (true) {
    more_.wait(lock, [this] { return ending_ || !waiting_.empty(); });
    if (ending_) return;
    Job& job = *waiting_.front();
    waiting_.pop_front();
    lock.unlock();
    job.Work();
    job.done = true;
    lock.lock();
  }
}

bool Workers::Poll() {
  auto running = std::ranges::find_if(jobs_, [](auto& job) { return !job->done; });
  arrived_ = running - jobs_.begin();
  return running != jobs_.end();
}

// A job that was given out since may be done by chance, so it is for a later frame.
void Workers::Deliver() {
  while (arrived_ > 0) {
    --arrived_;
    auto job = std::move(jobs_.front());
    jobs_.pop_front();
    job->Finish();
  }
}

}  // namespace citywalk
