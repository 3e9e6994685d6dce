#pragma once
#include "framework/screens/base_gui.hpp"
#include "host/text/label.hpp"
#include "records/goods.hpp"
#include "ui/media/image_text_view.hpp"

namespace citywalk {

// A visitor's report of their days here: [a shared TravelNoteResutlDto].
class TravelNotesGui : public BaseGui {
 public:
  void SetArgs() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Ref<Node> content;
  Ref<Label> playTimeText, dayNumText, priceText, partnerText;
  Ref<ImageTextView> noteView;
  Ref<ListNote> empty;
  FIELDS(TravelNotesGui, BaseGui, content, playTimeText, dayNumText, priceText, partnerText, noteView, empty)
  std::shared_ptr<TravelNoteResutlDto> noteData_;
};

}  // namespace citywalk
