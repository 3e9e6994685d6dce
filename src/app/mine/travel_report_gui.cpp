#include "app/mine/travel_report_gui.hpp"

#include "app/mine/share/third_share_gui.hpp"
#include "app/mine/travel_report_image_url.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "host/host.hpp"
#include "host/tasks/waits.hpp"

namespace citywalk {
HOST_COMPONENT(TravelReportGui);

namespace {
constexpr double kLongest = 35;  // that a report is waited for
}

void TravelReportGui::Init() {
  BaseGui::Init();
  OnClick("ShareBtn", {this, [this] { share(Opening()); }});
  AddObserver(CmdName::SendTravelReport,
              {this, [this](const Args& args) { imageUrl = args.Get<TravelReportImageUrl>(0).url; }});
}

Task<> TravelReportGui::OnInitDataStart(Scope& opening) {
  show(opening);
  co_await BaseGui::OnInitDataStart(opening);
}

Task<> TravelReportGui::show(Scope& opening) {
  nullView->SetActive(false);
  view->SetActive(false);
  loadingView->SetActive(true);
  double end = host().Clock.Now() + kLongest;
  co_await Until([this, end] { return !imageUrl.empty() || host().Clock.Now() >= end; });
  if (!imageUrl.empty()) co_await Texture2DCacheTools::DrawImage(opening, imageUrl, report, cachedTextures_);
  loadingView->SetActive(false);
  view->SetActive(!imageUrl.empty());
  nullView->SetActive(imageUrl.empty());
}

Task<> TravelReportGui::share(Scope& opening) {
  if (imageUrl.empty()) co_return TipManager::Instance->Toast("还未接收到旅行报告的分享链接");
  co_await ThirdShareGui::Share(node(), {SharePlatform::QZone, SharePlatform::WeChatMoments},
                                {.contentType = ShareContentType::Image, .imagePathUrl = imageUrl});
}

void TravelReportGui::Close() {
  BaseGui::Close();
  imageUrl.clear();
}

}  // namespace citywalk
