#pragma once
#include "framework/screens/base_gui.hpp"
#include "host/controls/scroll_area.hpp"
#include "ui/lists/list_note.hpp"
#include "ui/media/image_text_view.hpp"

namespace citywalk {

// An article under a title. Opened with the title and the article's name on the resource server; a third
// argument says that it ships with the app. Opened with an area's id alone it tells what there is to know
// about that.
class NoteGui : public BaseGui {
 public:
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Task<> fill(Scope& opening);

  Ref<ScrollArea> page;
  Ref<ImageTextView> noteView;
  Ref<ListNote> empty;
  FIELDS(NoteGui, BaseGui, page, noteView, empty)
  std::string jsonName;  // of the article that is shown
};

}  // namespace citywalk
