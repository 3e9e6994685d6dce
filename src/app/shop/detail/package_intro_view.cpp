#include "app/shop/detail/package_intro_view.hpp"

#include "app/shop/detail/tags.hpp"
#include "framework/device/audio_manager.hpp"
#include "framework/screens/event_trigger_listener.hpp"

namespace citywalk {
HOST_COMPONENT(PackageIntroView);

void PackageIntroView::OnCreate() {
  auto wire = [this](const Ref<citywalk::Node>& button, Callback<> PackageIntroView::*action) {
    EventTriggerListener::Get(*button).OnClick.Add(this, [this, action](citywalk::Node*) {
      AudioManager::Instance().PlayAudio("click");
      (this->*action)();
    });
  };
  wire(noticeBtn, &PackageIntroView::OnNotice);
  wire(lineBtn, &PackageIntroView::OnLine);
}

void PackageIntroView::SetData(const PackageTourInfoDto& info) {
  auto show = [](Label& label, const std::string& text) {
    label.SetText(text);
    label.node().SetActive(!text.empty());
  };
  show(*tourName, info.name);
  show(*introduceStr, info.intro);
  show(*formulaText, info.formula);
  labels->node().SetActive(!info.tag.empty());
  ShowTags(*labels, info.tag);
  auto first = info.travel_package_image;
  if (first.size() > 1) first.resize(1);
  contentImage->Show(first);
  noticeBtn->SetActive(!info.notice.empty());
  RefreshMasterView(nullptr);
  SetDataDelay({});
}

void PackageIntroView::SetDataDelay(const PackageTourInfoDto& info) {
  outlineContent->Show(info.outline_image);
  useContent->Show(info.package_use_image);
}

void PackageIntroView::RefreshMasterView(const SharedMaster& guide) {
  MasterView->node().SetActive(guide != nullptr);
  if (guide) MasterView->SetData(guide);
}

}  // namespace citywalk
