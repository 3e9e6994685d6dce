#include "backend/desk.hpp"
#include "backend/files.hpp"
#include "backend/modes.hpp"
#include "backend/requests.hpp"
#include "host/base/log.hpp"

using namespace citywalk;
using namespace citywalk::backend;

// A line with the address of a request or the range of a file, then the body; or a frame of the channel.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  static const Clock clock;
  static const auto state = std::filesystem::temp_directory_path() / fmt::format("fuzz-{}", getpid());
  static Files files({"backend/data"});
  static Desk desk("backend/data", state, files, clock, 1);
  static std::string token;
  if (!desk.UserOf(token, false)) {  // at the start and after a logout
    SetLogWritten(false);
    auto answer = desk.Answer({Target("/sms/login"), false, "", "", R"({"mobile":"fuzz","source":2})"});
    token = answer->at("data").at("access_token").as_string();
  }

  std::string_view text(reinterpret_cast<const char*>(data), size);
  std::string_view line = text.substr(0, text.find('\n'));
  std::string body(text.substr(std::min(line.size() + 1, size)));
  try {
    Target target(line);
    desk.Answer({target, false, token, "35", body});
    files.Find(target, body);
  } catch (const std::exception&) {
  }
  try {
    Frame frame(text, 1, desk);
    if (auto* mode = Modes::Find(frame.Module, frame.Mode)) mode->Answer(frame);
  } catch (const Refused&) {
  } catch (const std::exception&) {
  }
  return 0;
}
