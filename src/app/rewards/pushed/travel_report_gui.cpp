#include "app/rewards/pushed/travel_report_gui.hpp"

#include "app/mine/travel_report_image_url.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/gui_manager.hpp"
#include "net/url_helper.hpp"

namespace citywalk {
HOST_COMPONENT(TravelReportGui);

namespace {
constexpr double kPatience = 35;  // seconds
}

void TravelReportGui::Init() {
  BaseGui::Init();
  OnClick("ShareBtn", {this, [this] { share(); }});
  AddObserver(CmdName::SendTravelReport, {this, [this](const Args& args) {
                                            imageUrl_ = args.Get<TravelReportImageUrl>(0).url;
                                            if (IsOpened && nullView->ActiveSelf())
                                              wait(Opening());  // later than anybody waits
                                          }});
}

Task<> TravelReportGui::OnInitDataStart(Scope& opening) {
  wait(opening);
  co_await BaseGui::OnInitDataStart(opening);
}

// One that came while the page was closed is shown at once.
Task<> TravelReportGui::wait(Scope& opening) {
  view->SetActive(false);
  nullView->SetActive(false);
  loadingView->SetActive(true);
  for (double end = host().Clock.Now() + kPatience; imageUrl_.empty() && host().Clock.Now() < end;)
    co_await NextFrame();
  loadingView->SetActive(false);
  view->SetActive(!imageUrl_.empty());
  nullView->SetActive(imageUrl_.empty());
  co_await Texture2DCacheTools::DrawImage(opening, imageUrl_, report, cachedTextures_);
}

void TravelReportGui::OnDisappearStart() {
  imageUrl_.clear();
  if (thirdShareGui_) thirdShareGui_->node().Destroy();
  Texture2DCacheTools::CleanTexture(cachedTextures_);
}

Task<> TravelReportGui::share() {
  if (imageUrl_.empty()) co_return TipManager::Instance->Toast("还未接收到旅行报告的分享链接");
  if (thirdShareGui_) co_return;
  thirdShareGui_ = co_await GuiManager::Instance->CreateUINode<ThirdShareGui>(node());
  if (!thirdShareGui_) co_return;
  thirdShareGui_->SetPlatformType({SharePlatform::QZone, SharePlatform::WeChatMoments});
  thirdShareGui_->SetCommonArgs(
      {.contentType = ShareContentType::Image, .imagePathUrl = UrlHelper::GetResourceSeverUrl() + imageUrl_});
  thirdShareGui_->InitData();
}

}  // namespace citywalk
