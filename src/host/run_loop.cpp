/*
 * Drives the host's frames one after another, paced by the steady clock, and keeps the processor
 * time of each for later statistics. A turn takes the window's events, waits for arrivals, sleeps
 * until the frame is due and then hands the host its step. OffTheClock adds to a sum that Run
 * clears before a frame and subtracts after it.
 */
#include "host/run_loop.hpp"

#include <SDL.h>
#include <sys/resource.h>
#include <time.h>

#include <algorithm>
#include <thread>

#include "host/base/files.hpp"
#include "host/drawing/screen.hpp"
#include "host/host.hpp"
#include "host/input/window_input.hpp"

namespace citywalk {
namespace {

constexpr double kFrame = 1 / 60.0, kFrameUnseen = 0.1;
double off_the_clock = 0;
const auto started = std::chrono::steady_clock::now();

// Counts the calling thread only, so sleep and other threads cost nothing here. An OffTheClock has
// to live on the thread that runs the frames.
double ProcessorMilliseconds() {
  timespec time;
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return time.tv_sec * 1e3 + time.tv_nsec / 1e6;
}

void TakeEvents(WindowInput& input) {
  for (SDL_Event event; SDL_PollEvent(&event);) {
    host().Screen.Take(event);
    switch (event.type) {
      case SDL_QUIT:
        host().Quit();
        break;
      case SDL_APP_WILLENTERBACKGROUND:
        host().Pause(true);
        break;
      case SDL_APP_DIDENTERFOREGROUND:
        host().Pause(false);
        break;
      case SDL_WINDOWEVENT:
        if (event.window.event == SDL_WINDOWEVENT_MINIMIZED) host().Pause(true);
        if (event.window.event == SDL_WINDOWEVENT_RESTORED) host().Pause(false);
        break;
      default:
        input.Take(event);
    }
  }
  // Once for each turn, after the queue is empty.
  input.Frame();
}

}  // namespace

// A late frame is made up for by a longer step, but never by more than a few at once: after a pause the app
// goes on where it was. The next one is due by the clock, however late the system woke us for this one.
void RunLoop::Run(const std::function<bool()>& done) {
  using Time = std::chrono::steady_clock;
  auto* painter = host().Screen.Painter();
  std::optional<WindowInput> window;
  if (painter && painter->Window()) window.emplace(painter->Window());
  auto last = Time::now();
  while (!host().Quitting() && !done()) {
    if (window) TakeEvents(*window);
    host().Arrivals.Wait();
    if (Ahead()) {
      std::this_thread::sleep_for(std::chrono::microseconds(200));
      // `last` stays as it was, so the time spent here goes into the next step.
      continue;
    }
    double step = kFrame;
    if (speed_ > 0) {
      if (host().Arrivals.StandStill) {
        // App time still moves by 1/60 s a frame; only the sleep follows the speed, 1/120 s at
        // speed 2.
        std::this_thread::sleep_until(last + std::chrono::duration<double>(kFrame / speed_));
        last = Time::now();
      } else {
        std::chrono::duration<double> frame_time(host().Screen.Hidden() ? kFrameUnseen : kFrame);
        auto due = last + std::chrono::duration_cast<Time::duration>(frame_time);
        std::this_thread::sleep_until(due);
        // With 16.7 ms due, waking at 18 counts as 16.7, so small delays don't add up. Waking at
        // 40 is more than a frame late and counts as 40, a step of 0.04 s.
        auto now = Time::now(), frame = now - due < due - last ? due : now;
        step = std::clamp(std::chrono::duration<double>(frame - last).count(), 0.001, 0.1) * speed_;
        last = frame;
      }
    }
    // Drops what was left out between frames, or it would be subtracted from this one.
    off_the_clock = 0;
    double before = ProcessorMilliseconds();
    host().Frame(step);
    costs_.push_back(static_cast<float>(ProcessorMilliseconds() - before - off_the_clock));
    if (costs_.size() > 1'000'000) costs_.clear();
  }
}

RunLoop::Costs RunLoop::FrameCosts() const {
  if (costs_.empty()) return {};
  auto sorted = costs_;
  std::ranges::sort(sorted);
  // Of 200 sorted costs these are numbers 100, 198 and 199, counted from 0.
  return {sorted[sorted.size() / 2], sorted[sorted.size() * 99 / 100], sorted.back()};
}

void RunLoop::SaveCosts(const std::filesystem::path& file) const {
  // Bare floats without a header, as AddCosts expects them.
  WriteFile(file, {reinterpret_cast<const char*>(costs_.data()), costs_.size() * sizeof(float)});
}

void RunLoop::AddCosts(const std::filesystem::path& file) {
  std::string saved = ReadFile(file);
  // An incomplete float at the end is dropped: 10 bytes give 2 costs.
  std::size_t count = saved.size() / sizeof(float), own = costs_.size();
  costs_.resize(own + count);
  std::copy_n(saved.data(), count * sizeof(float), reinterpret_cast<char*>(costs_.data() + own));
}

OffTheClock::OffTheClock() : start_(ProcessorMilliseconds()) {}
OffTheClock::~OffTheClock() { off_the_clock += ProcessorMilliseconds() - start_; }

long PeakMemoryMB() {
  rusage usage;
  getrusage(RUSAGE_SELF, &usage);
  // Linux counts this in kilobytes.
  return usage.ru_maxrss / 1024;
}

// A shell that replaced itself by the app would count with its own age, so the program's first moment is
// taken.
double MillisecondsSinceStart() {
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - started).count();
}

}  // namespace citywalk
