#include "app/guide/audio/page_audio.hpp"

#include "app/guide/audio/ctrl_progress_bar_and_caption.hpp"
#include "app/guide/station/route_station_ctrl.hpp"
#include "app/town/lines/told_once.hpp"
#include "assets/asset_cache_service.hpp"
#include "framework/device/audio_manager.hpp"
#include "host/tasks/waits.hpp"
#include "net/rest_service.hpp"

namespace citywalk {
namespace {

// "hours:minutes:seconds:sixtieths"; none when nobody has measured it.
std::optional<float> SecondsOf(const std::string& time) {
  if (time.empty() || time == "0") return {};
  float hours, minutes, seconds, sixtieths;
  if (std::sscanf(time.c_str(), "%f:%f:%f:%f", &hours, &minutes, &seconds, &sixtieths) != 4) return 0;
  return (hours * 60 + minutes) * 60 + seconds + sixtieths / 60;
}

}  // namespace

Task<> ProcessAst(std::string ast, std::string stime) {
  std::string text;
  if (!ast.empty())
    text = co_await Within(RestService::kAsideSeconds,
                           AssetCacheService::Instance->LoadTextAssetFromServer(ast));
  auto* bar = CtrlProgressBarAndCaption::Instance.Get();
  if (!bar) co_return;
  if (auto seconds = SecondsOf(stime)) bar->astLength = *seconds;
  bar->SetStrAstStatic(text);
}

void NoteHeard(const std::string& audio) {
  if (!Player()->Failed) NoteTold(audio);
}

Task<> PlayPageAudio(Scope&, TriggerInfo page, Callback<> ended, bool waits) {
  if (page.audio.empty()) co_return;
  if (waits) co_await RouteStationCtrl::Instance->HearOut();
  RouteStationCtrl::Instance->ClearAudio();
  co_await ProcessAst(page.letter_url, page.duration);
  Player()->PlayMobileAudio(true, page.audio, [audio = page.audio, ended] {
    NoteHeard(audio);
    ended();
  });
}

}  // namespace citywalk
