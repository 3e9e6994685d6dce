#include "ui/media/puzzle_gui.hpp"

#include "assets/asset_cache_service.hpp"
#include "framework/screens/gui_header.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/utils/engine_utils.hpp"

namespace citywalk {
HOST_COMPONENT(PuzzleGui);

void PuzzleGui::Init() {
  BaseGui::Init();
  for (const char* button : {"Close", "Mask"})
    OnClick(button, {this, [this] { GuiManager::Instance->Close(this); }});
}

void PuzzleGui::SetArgs() {
  BaseGui::SetArgs();
  titleStr_ = args.Get<std::string>(0);
  images_ = args.Get<std::vector<std::string>>(1);
  isFullScreen_ = args.Get<bool>(2);
}

Task<> PuzzleGui::OnInitDataStart(Scope& opening) {
  DefaultView->SetScale(isFullScreen_ ? 0 : 1);
  FullScreenView->SetScale(isFullScreen_ ? 1 : 0);
  titleText->SetText(titleStr_);
  Header->SetTitle(titleStr_);
  lacking_ = 0;
  empty->Show(images_, true);
  ItemList& list = isFullScreen_ ? *fullImageList : *imageList;
  list.Fill(images_, [this](const std::string& path, Node& row, Scope& filling) {
    row.SetActive(false);
    showImage(row, path, filling);
  });
  co_await BaseGui::OnInitDataStart(opening);
}

// Each row comes into view with its picture, as wide as the list and as high as the picture makes it. Without
// any the page says so.
Task<> PuzzleGui::showImage(Ref<Node> row, std::string path, Scope& filling) {
  SharedPicture picture;
  if (!path.empty()) picture = co_await AssetCacheService::Instance->LoadTexture2DFromServer(path);
  if (!picture) {
    if (++lacking_ == images_.size()) empty->Show(false, true);
    co_return;
  }
  auto* image = row->Get<RawImage>();
  EngineUtils::ChangeRawImageSprite(image, picture);
  row->SetHeight(row->Width() * static_cast<float>(picture->Height()) / static_cast<float>(picture->Width()));
  row->SetActive(true);
}

void PuzzleGui::Close() {
  BaseGui::Close();
  for (auto& list : {imageList, fullImageList}) list->node().SetAnchoredPosition({0, 0});
}

}  // namespace citywalk
