#pragma once
#include "app/shop/owned/package_master_view.hpp"
#include "app/shop/records/package_tour_dto.hpp"
#include "host/stage/tween.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/media/picture_column.hpp"

namespace citywalk {

// What a package is about, in words, with a picture and its guide.
class SelfGuideIntroView : public Component {
 public:
  void SetData(const PackageTourInfoDto& info);
  void RefreshMasterView(const SharedMaster& guide);
  Callback<> OnNoticeClick;

  void OnCreate() override;

 private:
  Ref<Label> tourName, introduceStr, formulaText;
  Ref<ItemList> labels;
  Ref<PictureColumn> contentImage;
  Ref<PackageMasterView> MasterView;
  Ref<Node> noticeBtn;
  FIELDS(SelfGuideIntroView, Component, tourName, introduceStr, formulaText, labels, contentImage, MasterView,
         noticeBtn)
};

// Long pictures of the way; a button leads on to what the package contains.
class SelfGuideOutLineView : public Component {
 public:
  void SetData(const PackageTourInfoDto& info);
  Callback<> OnClick;

  void OnCreate() override;

 private:
  Ref<PictureColumn> outlineContent;
  Ref<Node> lineBtn;
  FIELDS(SelfGuideOutLineView, Component, outlineContent, lineBtn)
};

// Long pictures of how it is used.
class SelfGuideUseView : public Component {
 public:
  void SetData(const PackageTourInfoDto& info) { Get<PictureColumn>()->Show(info.package_use_image); }
};

// What the buyer should know: a picture that slides up over the page.
class SelfGuideNoticeView : public Component {
 public:
  void RefreshView(const PackageTourInfoDto& info);
  void Open();
  void Close();

  void OnCreate() override;

 private:
  Ref<PictureColumn> content;
  Ref<Node> panel;
  FIELDS(SelfGuideNoticeView, Component, content, panel)
  float up_ = 0;  // where the panel stands
  Tween sliding_;
};

// The section of a package's page on the package as a whole.
class PackageIntroView : public Component {
 public:
  void SetData(const PackageTourInfoDto& info);
  void SetDataDelay(const PackageTourInfoDto& info);  // the long pictures, once the page is in view

  Ref<SelfGuideIntroView> IntroView;
  Ref<SelfGuideOutLineView> OutLineView;
  Ref<SelfGuideUseView> UseView;
  FIELDS(PackageIntroView, Component, IntroView, OutLineView, UseView)
};

}  // namespace citywalk
