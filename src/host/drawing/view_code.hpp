#pragma once
#include <array>

#include "host/drawing/picture.hpp"

namespace citywalk {

constexpr int kViewCells = 8;  // each way

// Which cells of a view are brighter than their average, from the upper left: servers tell of a sight what
// the camera shall see in this form.
std::uint64_t ViewCode(const std::array<int, kViewCells * kViewCells>& greys);
std::uint64_t ViewCode(const Picture& picture);  // by the point in the middle of each cell

}  // namespace citywalk
