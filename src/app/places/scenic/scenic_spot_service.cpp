#include "app/places/scenic/scenic_spot_service.hpp"

namespace citywalk {
HOST_COMPONENT(ScenicSpotService);

Task<std::shared_ptr<GeneralSituationDto>> ScenicSpotService::GetGeneralSituationById(int scenicId) {
  return Rest().Value<std::shared_ptr<GeneralSituationDto>>(
      fmt::format("/scenic-area/get-situations?scenic_id={}", scenicId), {.Cache = true});
}

Task<SharedList<ScenicSpotPlaceDto>> ScenicSpotService::GetPlacesByCount(int startIndex, int count) {
  return AskList<ScenicSpotPlaceDto>(
      fmt::format("/scenic-area/get-places-by-count?start_index={}&get_count={}", startIndex, count),
      {.Kept = true, .New = false});
}

}  // namespace citywalk
