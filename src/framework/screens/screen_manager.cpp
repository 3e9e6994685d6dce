#include "framework/screens/screen_manager.hpp"

namespace citywalk {
HOST_COMPONENT(MainCanvasHelper);
HOST_COMPONENT(UIDepth);

void ScreenManager::Init() {
  MainCanvas = host().Find("Canvas");
  if (MainCanvas) MainCanvasSize = MainCanvas->Size();
}

glm::vec3 MainCanvasHelper::WorldPointToUILocalPoint(glm::vec3 world) const {
  glm::vec3 local = MainCanvas ? MainCanvas->FromWorld(world) : world;
  return {local.x, local.y, 0};
}

void UIDepth::UpdateOrder() {
  auto& canvas = node().GetOrAdd<Canvas>();
  canvas.overrideSorting = true;
  canvas.sortingOrder = order;
  node().TouchLook();
}

}  // namespace citywalk
