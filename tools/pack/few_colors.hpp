#pragma once
#include <string>

namespace citywalk::pack {

// The same PNG with a palette of 256 colours, which is a third as large; unchanged where that would be seen.
std::string WithFewColors(const std::string& png);

}  // namespace citywalk::pack
