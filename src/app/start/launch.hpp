#pragma once
#include <string>
#include <vector>

namespace citywalk {

// Runs the app as the words of the command line ask; returns the exit code.
int Launch(std::vector<std::string> words);

}  // namespace citywalk
