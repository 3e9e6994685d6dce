#pragma once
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

  // What the frames cost in processor time, without the waiting for replies.
  struct Costs {
    double Median, Slowest1Percent, Slowest;  // milliseconds
  };
  Costs FrameCosts() const;

 private:
  void takeEvents();

  double speed_;
  std::vector<float> costs_;
};

long PeakMemoryMB();
double MillisecondsSinceStart();

}  // namespace citywalk
