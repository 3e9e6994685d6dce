#include "app/shop/detail/share_product.hpp"

#include "assets/asset_cache_service.hpp"
#include "framework/device/capture_screen_manager.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {

Task<Ref<ThirdShareGui>> ShareProduct(Scope& showing, Ref<Node> page, std::string name,
                                      std::vector<std::string> gallery, std::string miniPage) {
  if (gallery.empty()) co_return Ref<ThirdShareGui>();
  auto picture = co_await AssetCacheService::Instance->LoadTexture2DFromServerlim(gallery.front());
  if (!picture) co_return Ref<ThirdShareGui>();
  std::string file;
  co_await CaptureScreenManager::Instance().SharePicture(
      picture, [&file](const std::string& path, const SharedPicture&) { file = path; });
  Ref<ThirdShareGui> sheet = co_await GuiManager::Instance->CreateUINode<ThirdShareGui>(page);
  if (!sheet) co_return Ref<ThirdShareGui>();
  sheet->SetPlatformType({SharePlatform::WeChat});
  sheet->SetCommonArgs({.contentType = ShareContentType::MiniProgram,
                        .text = APP_NAME,
                        .title = name,
                        .url = GeneralText::DownloadURL(),
                        .imagePath = file,
                        .wxminiPath = miniPage});
  sheet->InitData();
  co_return sheet;
}

}  // namespace citywalk
