#pragma once
#include <random>

namespace citywalk {

// The app's only source of chance, so that a seed repeats a run.
class Random {
 public:
  void Seed(unsigned seed) { engine_.seed(seed); }
  int Whole(int from, int to) { return std::uniform_int_distribution(from, to)(engine_); }  // both included
  float Share() { return std::uniform_real_distribution<float>(0, 1)(engine_); }            // 0 to 1

 private:
  std::mt19937 engine_;
};

}  // namespace citywalk
