/*
 * Ties the download bar to three notifications: one shows the slider's node, one hides it, and the
 * progress one moves the slider and rewrites the label.
 */
#include "assets/fix_patch_loading_gui.hpp"

#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"

namespace citywalk {
HOST_COMPONENT(FixPatchLoadingGui);

void FixPatchLoadingGui::Loaded() {
  Core::Instance->AddObserver(NotificationName::FixPatchLoadingGuiOpen, {this, &FixPatchLoadingGui::Open});
  Core::Instance->AddObserver(NotificationName::FixPatchLoadingGuiEnd, {this, &FixPatchLoadingGui::End});
  Core::Instance->AddObserver(NotificationName::ABDownloadProgress,
                              {this, &FixPatchLoadingGui::LoadProgress});
}

void FixPatchLoadingGui::LoadProgress(const Args& args) {
  // The first argument is a fraction: 0.42 puts the slider at 0.42 and the label at 42%.
  float progress = args.Get<float>(0);
  slider->SetValue(progress);
  update->SetText(fmt::format("正在下载中{:.0f}%...", progress * 100));
}

}  // namespace citywalk
