#include "ui/lists/load_more.hpp"

#include "framework/screens/screen_manager.hpp"

namespace citywalk {
HOST_COMPONENT(LoadMore);

void LoadMore::SetNullData(bool none) {
  if (loadingView) loadingView->SetActive(!none);
  if (nullView) nullView->SetActive(none);
}

void LoadMore::OnCreate() {
  node().SetSize({ScreenManager::MainCanvasSize.x, 100});
  SetShow(false);
}

}  // namespace citywalk
