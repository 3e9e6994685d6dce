#include "app/map/download/area_loading_gui.hpp"

#include "app/map/screen/map_root_gui.hpp"
#include "framework/kernel/bus_names.hpp"
#include "host/stage/node_ref.hpp"

namespace citywalk {
HOST_COMPONENT(AreaLoadingGui);

void AreaLoadingGui::Init() {
  BaseGui::Init();
  auto& refs = *Get<NodeRef>();
  progress_ = refs["Progress"]->Get<Image>();
  progressTxt_ = refs["ProgressTxt"]->Get<Label>();
  progressDes_ = refs["ProgressDes"]->Get<Label>();
  boat_ = refs["jiazai_lu"];
  AddObserver(NotificationName::ABDownloadProgress, {this, &AreaLoadingGui::LoadProgress});
  AddObserver(NotificationName::AreaDownloadingGuiClose, {this, &AreaLoadingGui::onClosed});
}

Task<> AreaLoadingGui::OnInitDataStart(Scope& opening) {
  if (MapRootGui::Instance) MapRootGui::Instance->mapIsComplete = false;
  PostNotification(NotificationName::SetTouchEnableEvent, {false});
  if (!args.Empty()) SetLoadType(args.Get<LoadingType>(0));
  show(0);
  co_await BaseGui::OnInitDataStart(opening);
}

void AreaLoadingGui::Close() {
  BaseGui::Close();
  PostNotification(NotificationName::SetTouchEnableEvent, {true});
  show(0);
  if (MapRootGui::Instance) MapRootGui::Instance->mapIsComplete = true;
}

void AreaLoadingGui::SetLoadType(LoadingType type) {
  progressDes_->SetText(type == LoadingType::area        ? "地图绘制中..."
                        : type == LoadingType::demoVideo ? "视频下载中..."
                                                         : "加载中...");
}

// The boat sails along the way that is done.
void AreaLoadingGui::show(float progress) {
  progress_->fillAmount = progress;
  progress_->node().TouchLook();
  progressTxt_->SetText(fmt::format("{}%", static_cast<int>(progress * 100)));
  boat_->SetAnchoredPosition({progress * progress_->node().Width(), boat_->AnchoredPosition().y});
}

}  // namespace citywalk
