#pragma once
#include "host/stage/node.hpp"

namespace citywalk {

// Puts a scene, loaded like any layout, on the stage: beside those that are open, or in their place, and then
// they end first.
Node& OpenScene(std::unique_ptr<Node> scene, bool beside = false);
// The node goes from its scene to the stage itself and outlives it.
void KeepAcrossScenes(Node& node);

}  // namespace citywalk
