#pragma once
#include <string>
#include <vector>

namespace citywalk {

// A line of text that goes with a part of an audio, in seconds from its beginning.
struct Caption {
  float Start = 0, End = 0;
  std::string Text;
};

// A file of captions, as SubRip writes them. What can't be read is left out.
std::vector<Caption> ReadCaptions(std::string text);

}  // namespace citywalk
