/*
 * Swaps scenes under the host's root, telling them from other children by a marker component.
 */
#include "host/stage/scene.hpp"

#include "host/host.hpp"

namespace citywalk {
namespace {

// Marks the node of a scene.
class Scene : public Component {};
HOST_COMPONENT(Scene);

}  // namespace

Node& OpenScene(std::unique_ptr<Node> scene, bool beside) {
  // Collected first, because DestroyNow changes the list of children; ending one scene may also
  // end another.
  std::vector<Ref<Node>> last;
  for (auto& child : host().Root.Children())
    if (!beside && child->Get<Scene>()) last.emplace_back(child.get());
  for (auto& node : last)
    if (node) node->DestroyNow();
  scene->Add<Scene>();
  return host().Root.Add(std::move(scene));
}

void KeepAcrossScenes(Node& node) { node.SetParent(host().Root); }

}  // namespace citywalk
