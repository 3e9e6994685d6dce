#pragma once
#include "assets/texture_2d_cache_tools.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// Pictures of the resource server below each other, each as high as its own shape asks for.
class PictureColumn : public Component {
 public:
  void Show(const std::vector<std::string>& images);  // hidden when there are none

  Ref<ItemList> rows;
  int pictureWidth = 686;
  FIELDS(PictureColumn, Component, rows, pictureWidth)

 private:
  Task<> draw(Scope& filling, std::string image, Ref<Image> row);

  Texture2DCacheTools::Names pictures_;
};

}  // namespace citywalk
