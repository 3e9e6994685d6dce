#pragma once
#include <string>

namespace citywalk {

class ReadFileHelper {
 public:
  // The text of a file or address. Holds up the caller until it is there; empty, with a line in the log, on
  // failure.
  static std::string ReadFile(const std::string& filePath);
};

}  // namespace citywalk
