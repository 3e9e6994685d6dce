#pragma once
#include "host/stage/node.hpp"

namespace citywalk {

// Puts a scene, loaded like any layout, on the stage in place of the last one, which ends first.
Node& OpenScene(std::unique_ptr<Node> scene);
// The node goes from its scene to the stage itself and outlives it.
void KeepAcrossScenes(Node& node);

}  // namespace citywalk
