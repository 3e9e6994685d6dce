#include "framework/kernel/core_settings.hpp"

namespace citywalk {

bool CoreSettings::Set(std::string_view name, bool on) {
#define SWITCH(name) \
  { #name, &name }
  static const std::map<std::string_view, bool*> switches = {
      SWITCH(RePreMasterServer),
      SWITCH(ReProReleaseArea),
      SWITCH(ReUseOldApi),
      SWITCH(ReNetTip),
      SWITCH(ReDeSocket),
      SWITCH(ReSocketConnect),
      SWITCH(ReMult),
      SWITCH(ReMapSeparate),
      SWITCH(ReNewApiPrepara),
      SWITCH(ReBackListen),
      SWITCH(ReFTipMap),
      SWITCH(ReCheckGPSTipWindow),
      SWITCH(ReRotateLocation),
      SWITCH(ReMoniNoGps),
      SWITCH(ReNewMapLine),
      SWITCH(ReCancelLine),
      SWITCH(ReBagDlgToMap),
      SWITCH(ReMapGray),
      SWITCH(ReUseCamSelf),
      SWITCH(IsShowCdKey),
      SWITCH(HideMax),
      SWITCH(ReShareUI),
      SWITCH(SwitchLottery),
      SWITCH(ReSendFriend),
      SWITCH(ReLoginWxOpen),
      SWITCH(ReExperienceBtnState),
      SWITCH(ReNoviceGuideGui),
      SWITCH(ReUISmooth),
      SWITCH(RePreGetLine),
      SWITCH(ReMapMultiLine),
      SWITCH(ReMapPtRot),
      SWITCH(RePointAll),
      SWITCH(RePtArea),
      SWITCH(ReExpert),
      SWITCH(ReSite),
      SWITCH(ReExplore),
      SWITCH(ReUseOldTexture),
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
      SWITCH(ReMoniJudge),
      SWITCH(ReMoniLineData),
      SWITCH(ReSetLocByChat),
      SWITCH(Re100Scan),
      SWITCH(ReMapUseTest),
  };
#undef SWITCH
  auto found = switches.find(name);
  if (found != switches.end()) *found->second = on;
  return found != switches.end();
}

}  // namespace citywalk
