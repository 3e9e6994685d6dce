#pragma once
#include "framework/kernel/service_manager.hpp"

namespace citywalk {

enum class LoveType {
  Route = 1,
  Area,
  AreaRecommend,
  Commonents,
  Atla,
  TravelNote,
  TravelFood,
  TravelHotel,
  PublicPlace,
  Place = 100,
  PlaceComment,
  PublicPlaceComment
};

// The user's likes of places, comments and all else.
class LoveService : public ServiceBase {
 public:
  inline static Ref<LoveService> Instance;

  Task<bool> GetLove(LoveType type, int typeid_);
  Task<std::optional<int>> GetLoveNums(LoveType type, int typeid_);  // none when they couldn't be had
  // Whether it is liked now; none when that couldn't be changed, so that state and count stay as they are.
  // With the state that is shown, a change whose answer got lost counts too.
  Task<std::optional<bool>> SetLove(LoveType type, int typeid_, std::optional<bool> shown = {});
  static std::string GetLoveNumStr(std::optional<int> likeNum);
};

}  // namespace citywalk
