#include "app/start/startup_gui.hpp"

#include "host/host.hpp"
#include "host/stage/tween.hpp"

namespace citywalk {
HOST_COMPONENT(StartupGui);

void StartupGui::Loaded() {
  isKernelLoaded_ = true;
  FadeTo(*logo, 0, 2).SetEase(Ease::InOutSine).OnComplete({this, [this] {
                                                             isAnimationReady_ = true;
                                                             CheckAsync();
                                                           }});
}

void StartupGui::OnUpdate() {
  if (std::exchange(doOnce_, false)) loadingGui->StopTaking();
  if (text) text->SetText(fmt::format("{:.1f}", host().Clock.Now()));
}

void StartupGui::CheckAsync() {
  if (!ReadyToNext()) return;
  bg->SetActive(false);
  loadingGui->node().SetActive(true);
}

}  // namespace citywalk
