#pragma once
#include <array>
#include <map>

#include "host/base/event.hpp"
#include "host/stage/node.hpp"

namespace citywalk {

// Another player on the map.
struct MPlayer {
  Ref<Node> mULS;  // the marker
  Ref<Node> mUL;   // what moves and turns in it
  // Longitude, latitude and rotation: where the player is, then what is shown and follows
  std::array<double, 6> d6{};
};

// What the channel needs of the map. The map's screen and controller fill it.
struct SharedMap {
  bool LoadMap = false;            // it has been loaded at least once
  bool mapIsComplete = true;       // no loading screen is over it
  int currMapLoadCityScenic = -1;  // the area that is loaded; -1 loads it anew at the next opening

  // What the players of a story see of each other
  int iMutlScene = 0;                 // 1 while a story for several players is on
  double CurLn = -100, CurLa = -100;  // the user; -100 until the first fix
  Ref<Node> userLocation;             // the user's own marker
  Ref<Node> userLocationScale;        // the marker that others are copied from
  Ref<Node> mapContent;
  std::map<int, MPlayer> mPlayers;  // by user id
  Callback<int> SetUserLocation;    // shows the picture of that player's role

  void RemovePlayers() {
    for (auto& [uid, player] : std::exchange(mPlayers, {}))
      if (player.mULS) player.mULS->Destroy();
  }
  void HideHeadIcon(int uid) {
    if (auto player = mPlayers.find(uid); player != mPlayers.end()) player->second.d6 = {};
  }
};

inline SharedMap& sharedMap() {
  static SharedMap map;
  return map;
}

}  // namespace citywalk
