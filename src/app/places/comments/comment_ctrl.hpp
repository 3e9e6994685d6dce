#pragma once
#include <set>

#include "app/places/comments/comment_dto.hpp"
#include "framework/kernel/controller_base.hpp"
#include "host/controls/input_field.hpp"
#include "net/ask_list.hpp"

namespace citywalk {

// Likes and comments of what the visitor looks at: one thing at a time, for all pages that show it. Its
// commands tell them what has changed.
class CommentCtrl : public ControllerBase {
 public:
  static constexpr int CommentNumLimit = 100;  // characters, as the phone counts them

  void SetTarget(CommentType type, LoveType likeType, int id);

  Task<bool> GetLike();
  Task<std::optional<bool>> SetLike();  // whether it's liked now; none: nothing has changed
  Task<std::string> GetLikeNumStr();    // fetched
  std::string GetLocalLikeNumStr() const { return LoveService::GetLoveNumStr(CurLikeNum); }
  Task<std::string> GetCommentNumStr();

  // A page of comments, the newest first; the first page begins CurComments anew.
  Task<SharedList<CommentDto>> RefreshComment(int curPage, int maxDataNum);
  Task<bool> AddComment(std::string content);  // true once the server has stored it
  // What the visitor has written into a field, once they are done. Text that can be corrected or isn't
  // finished stays.
  Task<bool> Send(Ref<InputField> input);

  AnyValue ExecuteCommand(const std::string& command, const Args& args) override;

  std::vector<SharedComment> CurComments;
  CommentType CurCommentType{};
  LoveType PointStateType{};
  int CurTypeId = 0;
  std::optional<int> CurLikeNum;  // none while it isn't known

 private:
  LoveType loveOfComments() const;
  void readAgain();

  std::map<int, SharedComment> records_;  // by id: all pages show the same
  std::set<std::pair<int, int>> read_;    // pages and their limits
  bool likes_ = false;                    // as far as is known: an answer may have got lost
  int target_ = 0;  // counts them, since an answer may come when the visitor looks at something else
};

}  // namespace citywalk
