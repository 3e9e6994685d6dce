#pragma once
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/controls/toggle.hpp"
#include "host/text/label.hpp"
#include "records/goods.hpp"
#include "ui/choices/toggle_group_panel.hpp"

namespace citywalk {

class CollectionItem : public IrregularTableViewCell {
 public:
  // `managed`: with its box
  void Show(const CollectionItemDto& dto, bool managed, bool chosen, Scope& filling);

  Ref<Toggle> selectToggle;

 private:
  Ref<Image> image;
  Ref<Label> nameText, tags, priceTxt;
  FIELDS(CollectionItem, IrregularTableViewCell, selectToggle, image, nameText, tags, priceTxt)
  Texture2DCacheTools::Names cachedTextures_;
};

// The goods that the visitor has marked, a tab for each kind. Several are removed at once.
class CollectionGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void showTab(int tab);
  void manageCollection(bool managed);
  Task<> removeChosen(Scope& opening);
  void draw(const CollectionItemDto& dto, bool chosen, Node& row, Scope& filling);
  void tapped(const CollectionItemDto& dto, CollectionItem& row);

  Ref<ToggleGroupPanel> kinds;
  Ref<PageTableView> goods;
  Ref<Node> buttons, manage, cancel;
  FIELDS(CollectionGui, BaseGui, kinds, goods, buttons, manage, cancel)
  GoodType currentType = GoodType::SetMeal;
  bool managed_ = false;
};

}  // namespace citywalk
