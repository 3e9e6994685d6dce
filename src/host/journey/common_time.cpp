#include "host/journey/common_time.hpp"

#include <fcntl.h>
#include <sys/mman.h>
#include <unistd.h>

#include <stdexcept>

namespace citywalk {
namespace {

constexpr double kLead = 0.25;  // enough to work side by side
constexpr double kStart = 1e-9;

}  // namespace

CommonTime::CommonTime(const std::filesystem::path& file, unsigned own) : own_(own % kMost) {
  std::filesystem::create_directories(file.parent_path());
  int shared = open(file.c_str(), O_RDWR | O_CREAT | O_CLOEXEC, 0600);
  void* memory = MAP_FAILED;
  if (shared >= 0 && ftruncate(shared, sizeof(Times)) == 0)
    memory = mmap(nullptr, sizeof(Times), PROT_READ | PROT_WRITE, MAP_SHARED, shared, 0);
  if (shared >= 0) close(shared);
  if (memory == MAP_FAILED) throw std::runtime_error("no common time with other apps");
  times_ = static_cast<Times*>(memory);
}

CommonTime::~CommonTime() {
  (*times_)[own_] = 0;
  munmap(times_, sizeof(Times));
}

void CommonTime::Expect(unsigned other) { (*times_)[other % kMost] = kStart; }

bool CommonTime::Ahead(double now) {
  (*times_)[own_] = now + kStart;
  for (auto& time : *times_)
    if (double other = time; other > 0 && other + kLead < now) return true;
  return false;
}

}  // namespace citywalk
