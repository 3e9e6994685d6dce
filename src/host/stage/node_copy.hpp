#pragma once
#include <memory>

#include "host/stage/node.hpp"

namespace citywalk {

// A copy with everything below it, not yet in a tree. Its components have the same field values; references
// to something below the original point to the copy's own.
std::unique_ptr<Node> Copy(const Node& original);

}  // namespace citywalk
