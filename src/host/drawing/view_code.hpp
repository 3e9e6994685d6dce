#pragma once
#include "host/drawing/picture.hpp"

namespace citywalk {

constexpr int kViewCells = 24;  // each way

// What a view shows at large, in 64 bits: of each of its longest waves, whether it begins bright or dark.
// Other light, noise or half a step aside hardly change that. Its cells are grey, from the upper left.
std::uint64_t ViewCode(const std::uint8_t* cells, int rowLength);
std::uint64_t ViewCode(const Picture& picture);  // of its middle square

}  // namespace citywalk
