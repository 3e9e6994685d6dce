#pragma once
#include "app/shop/detail/package_line_view.hpp"
#include "framework/screens/base_gui.hpp"
#include "ui/lists/list_note.hpp"
#include "ui/media/image_text_view.hpp"

namespace citywalk {

// A variant of a package as a trip: [the package's goods, the variant]. What it contains, and advice for the
// day.
class SmartTripDetailsGui : public BaseGui {
 public:
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Ref<SelfGuideContentView> ContentView;
  Ref<ImageTextView> ImageTextView;
  Ref<ListNote> empty;
  FIELDS(SmartTripDetailsGui, BaseGui, ContentView, ImageTextView, empty)
};

}  // namespace citywalk
