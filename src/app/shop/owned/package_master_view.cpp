#include "app/shop/owned/package_master_view.hpp"

namespace citywalk {
HOST_COMPONENT(PackageMasterView);

void PackageMasterView::SetData(const SharedMaster& guide) {
  ClearData();
  TitleText->SetText(guide->name);
  InfoText->SetText(guide->TagDes());
  ContentTitleText->SetText(guide->intro_title);
  ContentText->SetText(guide->content);
  Texture2DCacheTools::DrawImage(showing_, guide->second_image, Portrait, pictures_, 202);
}

void PackageMasterView::ClearData() {
  showing_.End();
  Texture2DCacheTools::CleanTexture(pictures_);
  Portrait->overridePicture = nullptr;
  for (auto& text : {TitleText, InfoText, ContentTitleText, ContentText}) text->SetText("");
}

}  // namespace citywalk
