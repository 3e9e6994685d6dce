#pragma once
#include "app/shop/owned/package_master_view.hpp"
#include "app/shop/records/package_tour_dto.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/media/picture_column.hpp"

namespace citywalk {

// What a package is about: words, pictures and its guide.
class PackageIntroView : public Component {
 public:
  void SetData(const PackageTourInfoDto& info);
  void SetDataDelay(const PackageTourInfoDto& info);  // the long pictures, once the page is in view
  void RefreshMasterView(const SharedMaster& guide);
  Callback<> OnNotice, OnLine;  // asked for by a tap

  void OnCreate() override;

 private:
  Ref<Label> tourName, introduceStr, formulaText;
  Ref<ItemList> labels;
  Ref<PictureColumn> contentImage, outlineContent, useContent;
  Ref<PackageMasterView> MasterView;
  Ref<citywalk::Node> noticeBtn, lineBtn;
  FIELDS(PackageIntroView, Component, tourName, introduceStr, formulaText, labels, contentImage,
         outlineContent, useContent, MasterView, noticeBtn, lineBtn)
};

}  // namespace citywalk
