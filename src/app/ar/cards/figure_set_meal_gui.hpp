#pragma once
#include "app/common/text_panel.hpp"
#include "app/town/records/figure_dto.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/lists/list_note.hpp"

namespace citywalk {

class FigureSetMealItem : public Component {
 public:
  void Show(const std::shared_ptr<FigureSetmealResultDto>& set, Scope& filling);

 private:
  Ref<RawImage> cover;
  Ref<Label> title, progress;
  Ref<Node> locked, mask, levels;  // not the visitor's yet; without a card; a star for each
  FIELDS(FigureSetMealItem, Component, cover, title, progress, locked, mask, levels)
  Texture2DCacheTools::Names cachedTextures_;
};

// The sets of cards of the current area.
class FigureSetMealGui : public BaseGui {
 public:
  void Init() override;
  void SetArgs() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearEnd() override;

 private:
  void back();

  Ref<ItemList> sets;
  Ref<ListNote> nullView;
  Ref<TextPanel> tip;
  FIELDS(FigureSetMealGui, BaseGui, sets, nullView, tip)
  int ownLine_ = 0;  // whose set lay beneath the list
};

}  // namespace citywalk
