#pragma once
#include "app/places/comments/comment_bar.hpp"
#include "app/places/page/place_info_main_view.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/controls/scroll_area.hpp"
#include "ui/lists/list_note.hpp"

namespace citywalk {

enum class PlaceInfoGuiType { Place, PublicPlace };

// The page of a sight or of a service point: [a PlaceInfoGuiType, its id]. Its guide audio goes on when the
// visitor walks on with the map.
class PlaceInfoGui : public BaseGui {
 public:
  void Init() override;
  void SetArgs() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearStart() override { commentBar->Empty(); }

 private:
  Task<> showPlace(Scope& opening);
  Task<> showPublicPlace(Scope& opening);
  Task<> refreshComments(Scope& opening);
  void showComments();
  void showHeader();
  void openComments();

  static constexpr int kComments = 5;

  Ref<ScrollArea> scrollView;
  Ref<PlaceInfoMainView> mainView;
  Ref<CommentBar> commentBar;
  Ref<ItemList> comments;
  Ref<Node> allComments;
  Ref<ListNote> noComments;
  FIELDS(PlaceInfoGui, BaseGui, scrollView, mainView, commentBar, comments, noComments, allComments)
  Ref<CommentCtrl> ctrl_;
  PlaceInfoGuiType type_{};
  int placeId_ = 0;
  std::string placeName_;
};

}  // namespace citywalk
