#pragma once
#include <atomic>
#include <filesystem>

namespace citywalk {

// Apps that play together keep one time, however busy the machine is: whoever is ahead waits for the others.
// They share a file; each has a place in it by its number.
class CommonTime {
 public:
  CommonTime(const std::filesystem::path& file, unsigned own);
  ~CommonTime();
  CommonTime(const CommonTime&) = delete;
  CommonTime& operator=(const CommonTime&) = delete;

  void Expect(unsigned other);  // who is about to start
  bool Ahead(double now);

 private:
  static constexpr unsigned kMost = 8;
  using Times = std::atomic<double>[kMost];  // 0: nobody is there
  Times* times_;
  unsigned own_;
};

}  // namespace citywalk
