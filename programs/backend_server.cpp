#include <poll.h>
#include <sys/stat.h>

#include <csignal>
#include <iostream>

#include "backend/backend.hpp"

namespace {

constexpr const char* kUsage =
    "backend_server [--port N] [--state FOLDER] [--rate BYTES_PER_SECOND]\n"
    "Then type what it shall do wrong, one order a line: PATH KIND [SECONDS or FIELDS] [TIMES], or clear.\n"
    "PATH begins a request's, or is \"socket\" or \"*\"; KIND is refuse, error, drop, away, cut, junk, null, "
    "empty, slow, set or wild. FIELDS, {\"stop_taking\":1}, take the place of the answer's own.\n"
    "A line that begins with { goes to every open WebSocket.";

volatile std::sig_atomic_t stopped = 0;

bool LineWaits() {
  pollfd input{0, POLLIN, 0};
  return std::cin && (std::cin.rdbuf()->in_avail() > 0 || poll(&input, 1, 0) > 0);
}

void TakeOrder(citywalk::Backend& backend) try {
  std::string line;
  if (!std::getline(std::cin, line) || line.empty()) return;
  if (line.starts_with('{'))
    backend.Push(line);
  else
    backend.Faults.Order(line);
} catch (const std::invalid_argument& error) {
  std::cerr << error.what() << "\n";
}

void Serve(citywalk::Backend& backend, citywalk::Clock& clock) {
  using Time = std::chrono::steady_clock;
  for (auto last = Time::now(); !stopped;) {
    backend.Run(0.01);
    while (LineWaits()) TakeOrder(backend);
    auto now = Time::now();
    clock.Advance(std::chrono::duration<double>(now - std::exchange(last, now)).count());
  }
}

}  // namespace

int main(int count, char** arguments) try {
  umask(077);
  const char* home = getenv("HOME");
  auto packed = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "packed";
  citywalk::BackendOptions options{
      .Data = packed / "backend",
      .State = std::filesystem::path(home ? home : ".") / ".local/state/citywalk",
      .Files = {packed / "server/resources", packed / "server"},
      .Port = 8080};
  double rate = 0;
  for (int i = 1; i < count; i += 2) {
    std::string name = arguments[i], value = i + 1 < count ? arguments[i + 1] : "";
    if (name == "--port" && !value.empty())
      options.Port = static_cast<unsigned short>(std::stoi(value));
    else if (name == "--state" && !value.empty())
      options.State = value;
    else if (name == "--rate" && !value.empty())
      rate = std::stod(value);
    else
      return std::cerr << kUsage << "\n", 2;
  }
  std::ios::sync_with_stdio(false);  // so that cin tells what it holds already
  citywalk::Clock clock;
  citywalk::Backend backend(options, clock);
  backend.BytesPerSecond = rate;
  std::signal(SIGINT, [](int) { stopped = 1; });
  std::signal(SIGTERM, [](int) { stopped = 1; });
  std::cout << backend.Url() << ", state in " << options.State.string() << std::endl;
  Serve(backend, clock);
} catch (const std::logic_error&) {  // no number where one belongs
  std::cerr << kUsage << "\n";
  return 2;
} catch (const std::exception& error) {
  std::cerr << "backend_server: " << error.what() << "\n";
  return 1;
}
