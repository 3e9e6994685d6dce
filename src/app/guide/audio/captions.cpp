#include "app/guide/audio/captions.hpp"

#include <cstdio>
#include <sstream>

namespace citywalk {
namespace {

// "hours:minutes:seconds,thousandths --> …"
bool ReadTimes(const std::string& line, Caption& caption) {
  int begin[4], end[4];
  if (std::sscanf(line.c_str(), "%d:%d:%d,%d --> %d:%d:%d,%d", &begin[0], &begin[1], &begin[2], &begin[3],
                  &end[0], &end[1], &end[2], &end[3]) != 8)
    return false;
  auto seconds = [](const int* time) { return time[0] * 3600 + time[1] * 60 + time[2] + time[3] * 0.001f; };
  caption.Start = seconds(begin);
  caption.End = seconds(end);
  return true;
}

}  // namespace

std::vector<Caption> ReadCaptions(std::string text) {
  std::erase(text, '\r');
  std::vector<Caption> captions;
  Caption caption;
  bool timed = false;
  auto finish = [&] {
    if (timed && !caption.Text.empty()) captions.push_back(caption);
    caption = {};
    timed = false;
  };
  std::istringstream lines(text);
  for (std::string line; std::getline(lines, line);) {
    if (line.empty()) {
      finish();
    } else if (!timed) {
      timed = ReadTimes(line, caption);  // its number comes before
    } else {
      caption.Text += (caption.Text.empty() ? "" : "\n") + line;
    }
  }
  finish();
  return captions;
}

}  // namespace citywalk
