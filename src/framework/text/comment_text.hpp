#pragma once
#include <string>

namespace citywalk {

// What a stranger wrote, as it is shown in a list: nobody pushes the others off the screen with it.
std::string CommentText(const std::string& written);

}  // namespace citywalk
