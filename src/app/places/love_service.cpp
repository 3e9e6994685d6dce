#include "app/places/love_service.hpp"

#include "framework/feedback/http_busyness.hpp"
#include "net/rest_service.hpp"

namespace citywalk {
HOST_COMPONENT(LoveService);

namespace {

// Places and their comments have requests of their own.
std::string Path(LoveType type, int id, const char* place, const char* comment, const char* other) {
  if (type == LoveType::Place) return fmt::format("/place/{}?place_id={}", place, id);
  if (type == LoveType::PlaceComment) return fmt::format("/place/{}?place_comment_id={}", comment, id);
  return fmt::format("/communal/{}?point_state_type={}&type_id={}", other, static_cast<int>(type), id);
}

const RestOptions kRemembered = {.KeptAnywhere = true, .New = false};

}  // namespace

Task<bool> LoveService::GetLove(LoveType type, int typeid_) {
  auto path = Path(type, typeid_, "get-like", "get-place-comment-like", "get-like");
  co_return (co_await RestService::Instance->Value<BoolDto>(path, kRemembered)).result;
}

Task<std::optional<int>> LoveService::GetLoveNums(LoveType type, int typeid_) {
  return RestService::Instance->Count(
      Path(type, typeid_, "get-like-nums", "get-comment-like-nums", "get-like-num"), kRemembered);
}

Task<std::optional<bool>> LoveService::SetLove(LoveType type, int typeid_, std::optional<bool> shown) {
  BusyHold busy;  // a second tap would take it back
  auto path = Path(type, typeid_, "set-like", "set-place-comment-like", "set-like");
  auto reply = co_await RestService::Instance->HttpPost<BoolDto>(path, "", {.New = false, .Failed = ""});
  if (!reply && shown) {  // only the answer may have got lost; the next tap would take the like back
    path = Path(type, typeid_, "get-like", "get-place-comment-like", "get-like");
    reply = co_await RestService::Instance->HttpGet<BoolDto>(path, {.Message = false, .New = false});
    if (reply && reply->data && reply->data->result == *shown) reply.reset();
  }
  if (!reply) TipManager::Tell(GeneralText::NetFailTip);
  if (!reply || !reply->status || !reply->data) co_return std::nullopt;
  co_return reply->data->result;
}

std::string LoveService::GetLoveNumStr(std::optional<int> likeNum) {
  if (!likeNum) return "";
  return *likeNum > 999 ? "999+" : std::to_string(*likeNum);
}

}  // namespace citywalk
