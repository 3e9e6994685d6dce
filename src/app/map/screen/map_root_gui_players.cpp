#include "app/map/screen/map_root_gui.hpp"
#include "app/town/lines/line_service.hpp"
#include "assets/asset_cache_service.hpp"
#include "host/drawing/raw_image.hpp"
#include "records/lookup.hpp"

namespace citywalk {
void MapRootGui::EndStory() {
  iMutlScene = 0;
  for (auto& [uid, player] : std::exchange(mPlayers, {}))
    if (player.mULS) player.mULS->Destroy();
}

void MapRootGui::HideHeadIcon(int uid) {
  if (auto player = mPlayers.find(uid); player != mPlayers.end()) player->second.d6 = {};
}

void MapRootGui::ToUserLocationMuti(bool bMulty) {
  if (!userLocation) return;
  if (Node* role = userLocation->Find("Image")) role->SetActive(bMulty);
  if (Node* alone = userLocation->Find("ImageM")) alone->SetActive(!bMulty);
}

Task<> MapRootGui::SetUserLocation(int uid) {
  const LineService& lines = *LineService::Instance;
  auto other = mPlayers.find(uid);
  Ref<Node> marker = lines.IsMe(uid) || other == mPlayers.end() ? userLocation : other->second.mUL;
  int role = Lookup(lines.dictRoleArray, Lookup(lines.dictRoleSelect, uid, -1), -1);
  auto& travel = lines.travelInfoDto;
  if (!marker || !travel || role < 0 || role >= static_cast<int>(travel->play_role.size())) co_return;
  auto picture =
      co_await AssetCacheService::Instance->LoadTexture2DFromServer(travel->play_role[role].avatar);
  Node* image = marker && picture ? marker->Find("Image") : nullptr;
  if (!image) co_return;
  if (Node* frame = marker->Find("BG")) frame->SetActive(false);
  image->Get<RawImage>()->picture = picture;
  image->TouchLook();
}

}  // namespace citywalk
