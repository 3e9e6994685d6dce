#include "app/shop/detail/package_intro_view.hpp"

#include "app/shop/detail/tags.hpp"
#include "framework/screens/on_tap.hpp"

namespace citywalk {
HOST_COMPONENT(SelfGuideIntroView);
HOST_COMPONENT(SelfGuideOutLineView);
HOST_COMPONENT(SelfGuideUseView);
HOST_COMPONENT(SelfGuideNoticeView);
HOST_COMPONENT(PackageIntroView);

// In words

void SelfGuideIntroView::OnCreate() {
  OnTap(*this, *noticeBtn, {this, [this] { OnNoticeClick(); }});
}

void SelfGuideIntroView::SetData(const PackageTourInfoDto& info) {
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
}

void SelfGuideIntroView::RefreshMasterView(const SharedMaster& guide) {
  MasterView->node().SetActive(guide != nullptr);
  if (guide) MasterView->SetData(guide);
}

// In pictures

void SelfGuideOutLineView::OnCreate() {
  OnTap(*this, *lineBtn, {this, [this] { OnClick(); }});
}

void SelfGuideOutLineView::SetData(const PackageTourInfoDto& info) {
  node().SetActive(!info.outline_image.empty());
  outlineContent->Show(info.outline_image);
}

void PackageIntroView::SetData(const PackageTourInfoDto& info) {
  IntroView->SetData(info);
  SetDataDelay({});
}

void PackageIntroView::SetDataDelay(const PackageTourInfoDto& info) {
  OutLineView->SetData(info);
  UseView->SetData(info);
}

// The notice

namespace {
constexpr float kSlideSeconds = 0.2f;
}

void SelfGuideNoticeView::OnCreate() {
  up_ = panel->AnchoredPosition().y;
  OnTap(*this, node(), {this, &SelfGuideNoticeView::Close});
}

void SelfGuideNoticeView::RefreshView(const PackageTourInfoDto& info) {
  sliding_.Kill();
  node().SetActive(false);
  content->Show(info.notice.empty() ? std::vector<std::string>() : std::vector{info.notice});
}

void SelfGuideNoticeView::Open() {
  node().SetActive(true);
  panel->SetAnchoredPosition({panel->AnchoredPosition().x, up_ - panel->Height()});
  sliding_ = AnchorYTo(*panel, up_, kSlideSeconds);
}

void SelfGuideNoticeView::Close() {
  sliding_ = AnchorYTo(*panel, up_ - panel->Height(), kSlideSeconds).OnComplete({this, [this] {
                                                                                   node().SetActive(false);
                                                                                 }});
}

}  // namespace citywalk
