#pragma once
#include <string>
#include <string_view>
#include <vector>

namespace citywalk {

// "a,b," has three parts, the last of them empty; an empty text has none.
std::vector<std::string> SplitAtCommas(std::string_view text);

}  // namespace citywalk
