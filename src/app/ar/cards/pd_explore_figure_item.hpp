#pragma once
#include "app/town/records/figure_dto.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "host/data/fields.hpp"
#include "host/drawing/image.hpp"

namespace citywalk {

// The card of an exploration point, grey until it is owned. A tap opens its page.
class PdExploreFigureItem : public Component {
 public:
  void Show(const SharedFigure& figure, Scope& filling);

  void OnCreate() override;

 private:
  void open();

  Ref<Image> _icon;
  FIELDS(PdExploreFigureItem, Component, _icon)
  SharedFigure data_;
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
