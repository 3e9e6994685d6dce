#pragma once
#include "app/places/comments/comment_dto.hpp"
#include "framework/kernel/service_manager.hpp"
#include "net/ask_list.hpp"

namespace citywalk {

// Comments on sights, and by one family of requests on all else.
class CommentService : public ServiceBase {
 public:
  inline static Ref<CommentService> Instance;

  Task<std::optional<int>> GetCommentNums(CommentType type, int typeId);   // none when they couldn't be had
  Task<SharedList<CommentDto>> GetComments(CommentType type, int typeId);  // all of them
  Task<SharedList<CommentDto>> GetCommentsPage(CommentType type, int typeId, int page, int nums);
  Task<SharedComment> SetComment(CommentType type, int typeId, std::string content);  // null: not stored

 private:
  Task<SharedComment> newest(CommentType type, int typeId, std::string content);  // null: another one
  std::string unanswered_;  // sent, and nobody knows whether it arrived
};

}  // namespace citywalk
