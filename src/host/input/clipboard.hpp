#pragma once
#include <string>

namespace citywalk {

// The desktop's, or one of our own without a display.
std::string ClipboardText();
void SetClipboardText(const std::string& text);

}  // namespace citywalk
