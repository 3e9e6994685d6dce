#include "drawing.hpp"

#include <spawn.h>
#include <sys/wait.h>
#include <unistd.h>

#include <semaphore>
#include <stdexcept>
#include <thread>

#include "few_colors.hpp"
#include "files.hpp"

extern char** environ;

namespace citywalk::pack {
namespace {

void Convert(const std::string& file, std::string svg, std::string png) {
  std::string program = "rsvg-convert", option = "--output";
  char* arguments[] = {program.data(), option.data(), png.data(), svg.data(), nullptr};
  pid_t child;
  if (posix_spawnp(&child, program.c_str(), nullptr, nullptr, arguments, environ) != 0)
    throw std::runtime_error("rsvg-convert can't be started: install librsvg2-bin");
  int status = 0;
  waitpid(child, &status, 0);
  if (status != 0) throw std::runtime_error(file + " can't be drawn");
}

// As many at a time as there are processors.
struct Place {
  static inline std::counting_semaphore<> free{std::max(2u, std::thread::hardware_concurrency())};
  Place() { free.acquire(); }
  ~Place() { free.release(); }
};

// Two builds may draw the same picture at the same time: each under a name of its own.
std::string DrawOnce(const std::string& file, const std::string& svg, const std::filesystem::path& png,
                     bool few_colors) {
  Place place;
  auto mine = fmt::format("{}.{}", png.string(), getpid());
  Write(mine + ".svg", svg);
  Convert(file, mine + ".svg", mine);
  std::filesystem::remove(mine + ".svg");
  if (few_colors) Write(mine, WithFewColors(ReadFile(mine)));
  std::filesystem::rename(mine, png);
  return ReadFile(png);
}

}  // namespace

Content Ready(std::string bytes) {
  std::promise<std::string> done;
  done.set_value(std::move(bytes));
  return done.get_future().share();
}

Content Drawing::Draw(const std::filesystem::path& file, std::string svg, bool few_colors) {
  auto name = Md5(svg) + (few_colors ? "-few.png" : ".png");
  Content& drawn = drawn_[name];
  if (!drawn.valid()) {
    auto png = kept_ / name;
    drawn = exists(png)
                ? Ready(ReadFile(png))
                : std::async(std::launch::async, DrawOnce, file.string(), std::move(svg), png, few_colors)
                      .share();
  }
  return drawn;
}

}  // namespace citywalk::pack
