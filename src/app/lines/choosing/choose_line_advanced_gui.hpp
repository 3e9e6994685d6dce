#pragma once
#include "app/town/lines/line_info.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

using SharedCustomSite = std::shared_ptr<MapCustomLineSite>;

// A station to choose; one that must be seen stays chosen.
class MapCustomSiteItem : public Component {
 public:
  void Show(const SharedCustomSite& site);

 private:
  void show();

  Ref<Label> NameText;
  Ref<Node> MustIconGo, GrayArrowGo, ChooseBgGo, ChooseGo;
  Color ChooseColor, UnChooseColor;  // of the name
  FIELDS(MapCustomSiteItem, Component, NameText, MustIconGo, GrayArrowGo, ChooseBgGo, ChooseGo, ChooseColor,
         UnChooseColor)
  SharedCustomSite site_;
};

// The visitor puts a line together: what must be seen, and what they like.
class ChooseLineAdvancedGui : public BaseGui {
 public:
  void Init() override;
  void SetArgs() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Task<> save(Scope& opening);

  Ref<Label> titleName;
  Ref<ItemList> sites;
  FIELDS(ChooseLineAdvancedGui, BaseGui, titleName, sites)

  int userLineId_ = 0, city_ = 0, scenicId_ = 0;
  std::shared_ptr<MapCustomLine> line_;
  Task<> saving_;
};

}  // namespace citywalk
