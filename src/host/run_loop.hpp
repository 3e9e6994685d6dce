#pragma once
#include <filesystem>
#include <functional>
#include <string>
#include <vector>

namespace citywalk {

// Runs the host's frames until somebody quits: in the pace of the display, or as fast as the machine can.
class RunLoop {
 public:
  // App seconds for each real one; 0: no pause between frames, each 1/60 s of app time.
  explicit RunLoop(double speed) : speed_(speed) {}
  void Run(const std::function<bool()>& done);
  std::function<bool()> Ahead = [] { return false; };  // of others: then no frame comes for now

  // What the frames cost in processor time, without the waiting for replies.
  struct Costs {
    double Median, Slowest1Percent, Slowest;  // milliseconds
  };
  Costs FrameCosts() const;
  void ForgetCosts() { costs_.clear(); }  // what counts begins now
  // For a journey that goes on in another process
  void SaveCosts(const std::filesystem::path& file) const;
  void AddCosts(const std::filesystem::path& file);

 private:
  double speed_;
  std::vector<float> costs_;
};

// What runs while this lives is left out of the frames' costs: a journey's own pictures.
class OffTheClock {
 public:
  OffTheClock();
  ~OffTheClock();

 private:
  double start_;
};

long PeakMemoryMB();
double MillisecondsSinceStart();

}  // namespace citywalk
