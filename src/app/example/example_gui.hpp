#pragma once
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/controls/input_field.hpp"
#include "host/controls/scroll_area.hpp"
#include "host/controls/toggle.hpp"
#include "host/drawing/raw_image.hpp"
#include "records/goods.hpp"

namespace citywalk {

using SharedNote = std::shared_ptr<TravelNoteResutlDto>;

// One row of the list. It can be filled anew at any time; a late picture of the last filling is dropped.
class ExampleRow : public Component {
 public:
  void Fill(SharedNote note);
  const SharedNote& Note() const { return note_; }

 private:
  Ref<RawImage> picture;
  Ref<Label> title, note;
  FIELDS(ExampleRow, Component, picture, title, note)
  SharedNote note_;
  Texture2DCacheTools::Names cachedTextures_;
  Scope filling_{*this};
};

// A sample page with all that most pages are made of: a list from the server, a search field and a choice.
class ExampleGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void show();
  bool fits(const TravelNoteResutlDto& note) const;

  Ref<ScrollArea> list;
  Ref<Node> rows, row, empty;
  Ref<InputField> search;
  FIELDS(ExampleGui, BaseGui, list, rows, row, empty, search)
  Ref<Toggle> day_, long_;
  std::vector<SharedNote> notes_;
};

}  // namespace citywalk
