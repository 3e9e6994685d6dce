#include "app/places/comments/comment_service.hpp"

#include "app/account/user_info_service.hpp"

namespace citywalk {
HOST_COMPONENT(CommentService);

namespace {

std::string Path(CommentType type, int id, const char* place, const char* other) {
  if (type == CommentType::Place) return fmt::format("/place/{}?place_id={}", place, id);
  return fmt::format("/communal/{}?comment_type={}&type_id={}", other, static_cast<int>(type), id);
}

struct PlaceComment {
  int place_id = 0;
  std::string content;
};
BOOST_DESCRIBE_STRUCT(PlaceComment, (), (place_id, content))

struct OtherComment {
  int comment_type = 0, type_id = 0;
  std::string content;
};
BOOST_DESCRIBE_STRUCT(OtherComment, (), (comment_type, type_id, content))

}  // namespace

Task<std::optional<int>> CommentService::GetCommentNums(CommentType type, int typeId) {
  return RestService::Instance->Count(Path(type, typeId, "get-comment-nums", "get-comment-num"),
                                      {.KeptAnywhere = true, .New = false});
}

Task<SharedList<CommentDto>> CommentService::GetComments(CommentType type, int typeId) {
  return AskList<CommentDto>(Path(type, typeId, "get-comments", "get-comments-list"),
                             {.KeptAnywhere = true, .New = false});
}

Task<SharedList<CommentDto>> CommentService::GetCommentsPage(CommentType type, int typeId, int page,
                                                             int nums) {
  std::string path = Path(type, typeId, "get-comments-page", "get-comments-page");
  return AskList<CommentDto>(fmt::format("{}&page={}&limit={}", path, page, nums), {.KeptAnywhere = true});
}

Task<SharedComment> CommentService::SetComment(CommentType type, int typeId, std::string content) {
  bool place = type == CommentType::Place;
  std::string body = place ? ToJson(PlaceComment{typeId, content})
                           : ToJson(OtherComment{static_cast<int>(type), typeId, content});
  SharedComment stored;
  if (std::exchange(unanswered_, "") == body) stored = co_await newest(type, typeId, content);
  if (stored) co_return stored;
  auto answer = co_await RestService::Instance->HttpPost<SharedComment>(
      place ? "/place/set-comment" : "/communal/set-comment", body, {.New = false, .Failed = ""});
  if (answer) co_return answer->status && answer->data ? *answer->data : nullptr;
  stored = co_await newest(type, typeId, content);
  if (stored) co_return stored;
  unanswered_ = std::move(body);
  TipManager::Tell(GeneralText::NetFailTip);
  co_return nullptr;
}

// Only the answer may have got lost. Then the comment is there, and nobody needs to write it again.
Task<SharedComment> CommentService::newest(CommentType type, int typeId, std::string content) {
  std::string path = Path(type, typeId, "get-comments-page", "get-comments-page") + "&page=1&limit=1";
  auto page = co_await AskList<CommentDto>(path, {.Message = false});
  bool own = page && !page->empty() && page->front()->content == content &&
             page->front()->user_id == co_await UserInfoService::Instance->GetUserId();
  co_return own ? page->front() : nullptr;
}

}  // namespace citywalk
