#include "backend/requests.hpp"

namespace citywalk::backend {
namespace {

// "place/3", "place_comment/8" or, for the communal kinds, "5/12".
std::string Liked(const Call& call) {
  if (call.Has("place_id")) return "place/" + call["place_id"];
  if (call.Has("place_comment_id")) return "place_comment/" + call["place_comment_id"];
  return fmt::format("{}/{}", call.Number("point_state_type"), call.Number("type_id"));
}

json::object Like(Call& call) {
  return Result(call.User() && call.Mine("likes/mine").as_object().contains(Liked(call)));
}

json::object LikeCount(Call& call) {
  auto* others = call.Data("likes/others").as_object().if_contains(Liked(call));
  return Result((others ? Number(*others) : 0) + (Like(call).at("result") == true));
}

json::object ToggleLike(Call& call) {
  auto& mine = call.Mine("likes/mine").as_object();
  bool likes = mine.erase(Liked(call)) == 0;
  if (likes) mine[Liked(call)] = true;
  return Result(likes);
}

const Requests likes{
    {"/place/get-like", Like},
    {"/place/get-like-nums", LikeCount},
    {"/place/set-like", ToggleLike},
    {"/place/get-place-comment-like", Like},
    {"/place/get-comment-like-nums", LikeCount},
    {"/place/set-place-comment-like", ToggleLike},
    {"/communal/get-like", Like},
    {"/communal/get-like-num", LikeCount},
    {"/communal/set-like", ToggleLike},
};

}  // namespace
}  // namespace citywalk::backend
