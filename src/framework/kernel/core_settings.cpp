#include "framework/kernel/core_settings.hpp"

namespace citywalk {

bool CoreSettings::Set(std::string_view name, bool on) {
#define SWITCH(name) \
  { #name, &name }
  // Beside each, what its less usual position does. The last ones are for developers.
  static const std::map<std::string_view, bool*> switches = {
      SWITCH(RePreMasterServer),     // on: area bundles before their release, and no socket after the login
      SWITCH(ReProReleaseArea),      // on: the area bundles' release folder
      SWITCH(ReUseOldApi),           // on: every request to the old API
      SWITCH(ReNetTip),              // off: no panel tells of a failing network
      SWITCH(ReDeSocket),            // off: the main screen opens without waiting for the socket
      SWITCH(ReSocketConnect),       // off: nobody returns to the room of their story
      SWITCH(ReMult),                // off: nothing for several players on the map
      SWITCH(ReMapSeparate),         // off: all areas have one index of their files
      SWITCH(ReNewApiPrepara),       // off: what isn't found yet has its true name and picture
      SWITCH(ReBackListen),          // off: what is done can't be heard again
      SWITCH(ReFTipMap),             // off: no tip to zoom in near a point
      SWITCH(ReCheckGPSTipWindow),   // off: nobody is told that their place is looked for
      SWITCH(ReRotateLocation),      // off: the visitor's arrow ignores how the map is turned
      SWITCH(ReMoniNoGps),           // off: places under a roof are taken as they come
      SWITCH(ReNewMapLine),          // off: a line's way is drawn as a whole, not from station to station
      SWITCH(ReCancelLine),          // off: a line stays chosen
      SWITCH(ReBagDlgToMap),         // off: behind a dialogue are the pages it was opened from, not the map
      SWITCH(ReMapGray),             // off: the old map is seen until the new one has come
      SWITCH(ReUseCamSelf),          // off: the camera's view doesn't turn with the phone
      SWITCH(IsShowCdKey),           // off: no codes to redeem after a purchase
      SWITCH(HideMax),               // off: voices on the way are heard from 15 metres, not 30
      SWITCH(ReShareUI),             // on: cards, tours and dishes can be shared
      SWITCH(SwitchLottery),         // on: the lucky wheel is on the visitor's own page
      SWITCH(ReSendFriend),          // on: a bought package can be given to a friend
      SWITCH(ReLoginWxOpen),         // on: the login has its WeChat button
      SWITCH(ReExperienceBtnState),  // on: the guide of a set of cards has a second step
      SWITCH(ReNoviceGuideGui),      // on: help leads to the walk at home
      SWITCH(ReUISmooth),            // on: a tab opens over several frames
      SWITCH(RePreGetLine),          // on: lines' states are asked for ahead
      SWITCH(ReMapMultiLine),        // on: a line may have several ways
      SWITCH(ReMapPtRot),            // on: the server's parameters turn the points
      SWITCH(RePointAll),            // on: points of lines are drawn without a line, too
      SWITCH(RePtArea),              // on: points wait for their station
      SWITCH(ReExpert),              // on: who has been met can be met again
      SWITCH(ReSite),                // on: a station that is done can be reached again
      SWITCH(ReExplore),             // on: what was found can be found again
      SWITCH(ReUseOldTexture),       // on: screens share no pictures
      SWITCH(DebugMsg),
      SWITCH(DebugUrl),
      SWITCH(DebugState),
      SWITCH(DebugActive),
      SWITCH(DebugTexture),
      SWITCH(DebugFloor),
      SWITCH(DebugPublicPlace),
      SWITCH(DebugMobileAudio),
      SWITCH(ReDebugCreate),
      SWITCH(ReDebugAreaAb),
      SWITCH(ReMoniJudge),  // the story's judgement opens without a vote
      SWITCH(ReMoniLineData),
      SWITCH(ReSetLocByChat),  // the visitor is set to where the chat button lies
      SWITCH(Re100Scan),       // the camera takes anything for what is searched
      SWITCH(ReMapUseTest),
  };
#undef SWITCH
  auto found = switches.find(name);
  if (found != switches.end()) *found->second = on;
  return found != switches.end();
}

}  // namespace citywalk
