#pragma once
#include "app/town/records/figure_dto.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// A card among others. A tap opens its page.
class FigureCollectItem : public Component {
 public:
  void Show(const SharedFigure& figure, Scope& filling);
  static void ShowAll(ItemList& grid, const std::vector<SharedFigure>& figures);

  void OnCreate() override;

 private:
  void open();

  Ref<RawImage> image;
  Ref<Label> nameInput;
  Ref<citywalk::Node> redPoint, redTip, exchangeTag;  // new; something to talk about; given away
  FIELDS(FigureCollectItem, Component, image, nameInput, redPoint, redTip, exchangeTag)
  SharedFigure figure_;
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
