#pragma once
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/controls/input_field.hpp"
#include "host/controls/toggle.hpp"
#include "host/drawing/raw_image.hpp"
#include "net/ask_list.hpp"
#include "records/goods.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/lists/list_note.hpp"

namespace citywalk {

using SharedNote = std::shared_ptr<TravelNoteResutlDto>;

class ExampleRow : public Component {
 public:
  void Show(const SharedNote& note, Scope& filling);

 private:
  Ref<RawImage> picture;
  Ref<Label> title, facts;
  FIELDS(ExampleRow, Component, picture, title, facts)
  Texture2DCacheTools::Names cachedTextures_;
};

// A model for pages with a list from the server, a search field and a choice.
class ExampleGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void show();
  bool fits(const SharedNote& note) const;

  Ref<ItemList> notes;
  Ref<InputField> search;
  Ref<Toggle> all, day, longer;
  Ref<ListNote> empty;
  FIELDS(ExampleGui, BaseGui, notes, search, all, day, longer, empty)
  SharedList<TravelNoteResutlDto> notes_;  // none when it couldn't be had
};

}  // namespace citywalk
