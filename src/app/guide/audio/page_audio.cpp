#include "app/guide/audio/page_audio.hpp"

#include "app/guide/audio/ctrl_progress_bar_and_caption.hpp"
#include "app/guide/station/route_station_ctrl.hpp"
#include "framework/device/audio_manager.hpp"
#include "net/rest_service.hpp"

namespace citywalk {
namespace {

std::vector<std::string> told;  // last

// "hours:minutes:seconds:sixtieths"; none when nobody has measured it.
std::optional<float> SecondsOf(const std::string& time) {
  if (time.empty() || time == "0") return {};
  float hours, minutes, seconds, sixtieths;
  if (std::sscanf(time.c_str(), "%f:%f:%f:%f", &hours, &minutes, &seconds, &sixtieths) != 4) return 0;
  return (hours * 60 + minutes) * 60 + seconds + sixtieths / 60;
}

}  // namespace

Task<> ProcessAst(std::string ast, std::string stime) {
  std::optional<std::string> text;
  if (!ast.empty()) text = co_await RestService::Instance->HttpGetString(ast);
  auto* bar = CtrlProgressBarAndCaption::Instance.Get();
  if (!bar) co_return;
  if (auto seconds = SecondsOf(stime)) bar->astLength = *seconds;
  bar->SetStrAstStatic(text.value_or(""));
}

Task<> PlayPageAudio(Scope&, TriggerInfo page, Callback<> ended) {
  if (page.audio.empty()) co_return;
  RouteStationCtrl::Instance->ClearAudio();
  co_await ProcessAst(page.letter_url, page.duration);
  told = {page.audio};
  Player()->PlayMobileAudio(true, page.audio, ended);
}

void TellPages(const std::vector<TriggerInfo>& pages) {
  RouteStationCtrl& guide = *RouteStationCtrl::Instance;
  guide.ClearAudio();
  told.clear();
  for (auto& page : pages)
    if (!page.audio.empty() && guide.AddAudio(page.audio)) told.push_back(page.audio);
}

bool TellsPage() {
  return std::ranges::any_of(
      told, [](auto& audio) { return Player()->GetPlayStatus(audio) != MobileAudioInterface::Status::Null; });
}

}  // namespace citywalk
