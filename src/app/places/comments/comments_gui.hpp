#pragma once
#include "app/places/comments/comment_bar.hpp"
#include "framework/screens/base_gui.hpp"
#include "ui/lists/page_table_view.hpp"

namespace citywalk {

// All comments on one thing: [its CommentType, its LoveType, its id].
class CommentsGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearStart() override { bar->Empty(); }

 private:
  void showNewest();

  Ref<PageTableView> table;
  Ref<CommentBar> bar;
  FIELDS(CommentsGui, BaseGui, table, bar)
};

}  // namespace citywalk
