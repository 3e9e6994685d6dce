#include "backend/modes.hpp"

namespace citywalk::backend {
namespace {

constexpr double kReportSeconds = 20, kGiftSeconds = 30;

// The picture of the user's travels, by its address at this server
void Report(Frame& frame) {
  frame.Answer("travel-report",
               {{"url", fmt::format("http://{}/activity/report.png", frame["host"].as_string().c_str())}});
  frame.Later(kReportSeconds, Report);
}

// For whoever has looked around for a while; once
void Gift(Frame& frame) {
  if (frame.Mine("activity/gifted").emplace("welcome", true).second)
    frame.Answer("activity", frame.File("activity/gifts"));
}

const Modes gifts{{"", "connected", [](Frame& frame) {
                     frame.Later(kReportSeconds, Report);
                     frame.Later(kGiftSeconds, Gift);
                   }}};

}  // namespace
}  // namespace citywalk::backend
