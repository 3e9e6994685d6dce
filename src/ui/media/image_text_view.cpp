#include "ui/media/image_text_view.hpp"

#include "assets/asset_cache_service.hpp"
#include "assets/resource_service.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/text/line_breaks.hpp"
#include "framework/utils/engine_utils.hpp"
#include "host/base/log.hpp"
#include "host/data/json.hpp"
#include "host/layout/arranger.hpp"
#include "host/stage/part.hpp"

namespace citywalk {
HOST_COMPONENT(ImageTextView);
HOST_COMPONENT(ImageTextItem);

namespace {

constexpr std::string_view TextLabel = "Text=", ImageLabel = "Image=";
constexpr std::string_view TitleStartLabel = "<center>", TitleEndLabel = "</center>";
constexpr std::string_view NoBreakingSpace = "\u00A0";

void Replace(std::string& text, std::string_view from, std::string_view to) {
  for (auto at = text.find(from); at != text.npos; at = text.find(from, at + to.size()))
    text.replace(at, from.size(), to);
}

}  // namespace

Task<bool> ImageTextView::Load(std::string jsonName, bool reLoad, bool isLocal, bool resetPos) {
  int load = ++loads_;
  Items->Reset();
  if (reLoad) viewData_.clear();
  if (jsonName.empty()) {
    tellSize();
    LogWarning("ImageTextJosn 配置文件名为空！！");
    co_return false;
  }
  if (resetPos) Items->node().SetAnchoredPosition({0, 0});
  if (!viewData_.contains(jsonName)) {
    std::string text;
    if (isLocal)
      text = co_await ResourceService::Instance->LoadTxt(jsonName);
    else
      text = co_await AssetCacheService::Instance->LoadTextAssetFromServer(jsonName);
    if (load != loads_) co_return false;  // another article is wanted by now
    if (text.empty()) {
      LogWarning("图文配置为空！！-> {}", jsonName);
      co_return false;
    }
    auto article = FromJson<std::map<std::string, Rows>>(text);
    if (!article || !article->contains("Content")) {
      LogWarning("图文配置无法解析，请检查配置！！-> {}", jsonName);
      co_return false;
    }
    viewData_[jsonName] = article->at("Content");
  }
  DrawView(jsonName);
  co_return true;
}

Task<bool> ImageTextView::Show(Scope& showing, std::string jsonName, bool isLocal, Ref<ListNote> note) {
  constexpr double kMoment = 1, kPatience = 14;
  note->Hide();
  Task<bool> load = Load(std::move(jsonName), true, isLocal, false);
  auto loaded = [load] { return !load.Running(); };
  co_await Until(loaded, kMoment);
  if (!loaded()) note->Show(true, false);
  co_await Until(loaded, kPatience);
  if (!loaded()) note->Show(false, true);
  bool there = co_await load;
  note->Show(false, !there);
  co_return there;
}

void ImageTextView::DrawView(const std::string& jsonName) {
  Items->Fill(viewData_[jsonName],
              [this](const std::string& entry, Node& row, Scope& filling) { draw(entry, row, filling); });
}

void ImageTextView::draw(const std::string& entry, Node& row, Scope& filling) {
  auto& item = Part<ImageTextItem>(row);
  item.IsText = entry.starts_with(TextLabel);
  item.IsImage = entry.starts_with(ImageLabel);
  item.ClickAction = {};
  item.Text->node().SetActive(item.IsText);
  item.Image->node().SetActive(item.IsImage);
  if (item.IsText)
    drawText(item, entry.substr(TextLabel.size()));
  else if (item.IsImage)
    drawImage(item, entry.substr(ImageLabel.size()), filling);
  else
    LogError("图文配置开头标识错误！！-> {}", entry);
  tellSize();
}

void ImageTextView::drawText(ImageTextItem& item, std::string text) {
  item.IsTitle = text.find(TitleStartLabel) != text.npos && text.find(TitleEndLabel) != text.npos;
  if (item.IsTitle) {
    Replace(text, TitleStartLabel, "");
    Replace(text, TitleEndLabel, "");
  }
  text = WithLineBreaks(text);
  Replace(text, " ", NoBreakingSpace);
  item.Text->node().SetWidth(static_cast<float>(ItemWidth));
  item.Text->SetBold(item.IsTitle);
  item.Text->SetAlignment(item.IsTitle ? Alignment::UpperCenter : Alignment::UpperLeft);
  item.Text->SetText(std::move(text));
}

Task<> ImageTextView::drawImage(Ref<ImageTextItem> item, std::string path, Scope& filling) {
  item->Image->overridePicture = nullptr;
  SharedPicture picture = co_await AssetCacheService::Instance->LoadTexture2DFromServer1(path, ItemWidth);
  if (!picture) co_return;
  EngineUtils::ChangeImageSprite(item->Image, picture);
  item->Image->SetNativeSize();
  item->ClickAction = {this, [picture] { GuiManager::Instance->Open("ImageShowGui", {picture}); }};
  tellSize();
}

void ImageTextView::tellSize() {
  if (!MainContent) return;
  LayOutNow(*MainContent);
  ResetCallback(MainContent->Size());
}

}  // namespace citywalk
