#pragma once
#include "app/common/collect_exchange_dto.hpp"
#include "app/common/text_panel.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/controls/button.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/lists/list_note.hpp"

namespace citywalk {

// A prize and the cards that it takes.
class CollectItem : public Component {
 public:
  void Show(const CollectExchangeResultDto& exchange, Scope& filling);

  void OnCreate() override;

 private:
  Task<> exchange();
  void showState();
  void showPrize();

  Ref<RawImage> icon;
  Ref<Label> nameText, getText;
  Ref<Button> getBtn;
  Ref<ItemList> materialItems;
  FIELDS(CollectItem, Component, icon, nameText, getText, getBtn, materialItems)
  CollectExchangeResultDto data_;
  Texture2DCacheTools::Names cachedTextures_;
};

// What collected cards are exchanged for.
class CollectExchangeGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearEnd() override;

 private:
  void showChest();

  Ref<ItemList> exchanges;
  Ref<Node> boxBtn;
  Ref<ListNote> empty;
  Ref<Label> routeName;
  Ref<TextPanel> explainView;
  FIELDS(CollectExchangeGui, BaseGui, exchanges, empty, boxBtn, routeName, explainView)
  std::vector<std::shared_ptr<PackageAward>> rewards_;  // of the set from which it was opened
};

}  // namespace citywalk
