#include "app/channel/socket_helper.hpp"
#include "app/map/screen/map_root_gui.hpp"
#include "app/story/room/i_socket_msg.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "host/drawing/canvas.hpp"
#include "host/stage/node_copy.hpp"
#include "records/lookup.hpp"

namespace citywalk {
namespace {

// One player has found a point for all.
void OnTriggered(const BETriggerDto& found) {
  if (Lines().IsMe(found.uid)) Lines().UnheardFinds.erase(found.eid);
  auto point = Lookup(Lines().dictAllAr, found.eid);
  if (!point) return;
  auto [times, first] =
      Lines().dictArTimes.try_emplace(found.eid, TimesData{.leftTimes = point->trigger_times - 1});
  if (!first && times->second.leftTimes > 0) --times->second.leftTimes;
  Core::Instance->PostNotification(NotificationName::RefreshPoiExplore, {found.eid});
}

MPlayer& AddPlayer(MapRootGui& map, int uid) {
  MPlayer& player = map.mPlayers[uid];
  player.mULS = map.mapContent->Add(Copy(*map.userLocationScale));
  player.mULS->SetName(std::to_string(uid));
  player.mUL = player.mULS->Find("UserLocation");
  player.mUL->SetActive(true);  // the user's own is hidden until there is a position
  if (Node* wave = player.mUL->Find("Wave")) wave->SetActive(false);  // tells the user's own from the others
  if (auto* order = player.mULS->Get<Canvas>()) --order->sortingOrder;  // below the user's own
  map.SetUserLocation(uid);
  return player;
}

// A marker that was hidden jumps to the place; others follow it slowly.
void OnPlace(const SocketDataDto& frame) {
  MapRootGui* map = MapRootGui::Instance;
  if (Lines().RoleId == 0) return;
  SocketHelper::Instance->IsClient = true;
  auto place = frame.data.As<BPlaceDto>();
  if (!place || place->location.size() < 3 || !map || !map->userLocationScale || !map->mapContent ||
      Lines().IsMe(place->user_id))
    return;

  auto known = map->mPlayers.find(place->user_id);
  MPlayer& player = known == map->mPlayers.end() ? AddPlayer(*map, place->user_id) : known->second;
  bool hidden = player.d6[0] == 0;
  std::copy_n(place->location.begin(), 3, player.d6.begin());
  if (hidden) std::copy_n(player.d6.begin(), 3, player.d6.begin() + 3);
}

}  // namespace

const ISocketMsg SocketModuleMap{"map",
                                 {
                                     {"betrigger", With<OnTriggered>},
                                     {"bplaces", OnPlace},
                                 }};

}  // namespace citywalk
