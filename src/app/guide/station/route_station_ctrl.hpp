#pragma once
#include <deque>

#include "app/guide/arrival/arrival_queue.hpp"
#include "app/map/location/map_service.hpp"
#include "app/town/lines/travel_info.hpp"
#include "framework/kernel/controller_base.hpp"
#include "framework/kernel/event_records.hpp"

namespace citywalk {

// "RouteStationCtrl": how the visitor stands to the chosen line. It tells the sheet of lines and the notices,
// and has the line's guide speak.
class RouteStationCtrl : public ControllerBase {
 public:
  inline static Ref<RouteStationCtrl> Instance;
  AnyValue ExecuteCommand(const std::string& command, const Args& args) override;

  bool AbleToOpen() const;  // there is a line
  void GoOn();              // with the one from before the start
  bool Welcomes() const;    // to one that nobody has begun: nothing is reached there until it's over
  NearbyCenterType nearbyCenterType = NearbyCenterType::NoGps;

  // What the guide says, one audio after the other, once whoever else speaks is heard out. The line's own
  // wait for each other, whichever reply comes first; all but the introduction take the place of what is
  // still waiting.
  void AdWelcomeAudio() { queueLineAudio(&TravelInfoDto::welcome_audio, true); }
  void AddIntroAudio() { queueLineAudio(&TravelInfoDto::intro_audio, false); }
  void AddNotArriveAudio() { queueLineAudio(&TravelInfoDto::not_arrive_audio, true); }
  bool AddAudio(const std::string& url);  // false when it is known already, or the guide has to be silent
  void Tell(const std::vector<std::string>& audios);
  Task<> Silence();  // until nobody speaks
  Task<> HearOut();  // the same, but what is still waiting gives way
  void ClearAudio();

  void OnCreate() override;
  void OnDestroy() override;

 private:
  using LineAudio = std::string TravelInfoDto::*;

  Task<> refreshTravelInfo();
  void refreshNoticeWhenChangeType(NearbyCenterType type);
  Task<> arrive();
  void refreshNoticeWhenChangeLine();
  void refreshNoticeWhenEnterSite(int siteId);
  void tellNearby(const SharedSite& site = nullptr);
  Task<> getLineData(RefreshRouteStationEvent wanted);

  void queueLineAudio(LineAudio audio, bool alone);
  Task<> fetchLineAudio(Scope& speech, Task<> before_, LineAudio audio, bool alone);
  Task<> speak();
  void dropWaiting();
  void stopAudio();
  void audioEndCallBack();

  Ref<ArrivalQueue> arrivals_;
  Task<> refresh_, notice_, opening_, lineAudio_, speaking_;
  Scope speech_{*this};                 // what the guide is going to say
  std::deque<std::string> audioQueue_;  // the first one plays
  RefreshRouteStationEvent wanted_;     // of the sheet
  double arrived_ = 0;                  // when the latest notice began
};

}  // namespace citywalk
