#include "ui/media/picture_column.hpp"

namespace citywalk {
HOST_COMPONENT(PictureColumn);

void PictureColumn::Show(const std::vector<std::string>& images) {
  node().SetActive(!images.empty());
  Texture2DCacheTools::CleanTexture(pictures_);
  rows->Fill(images, [this](const std::string& image, Node& row, Scope& filling) {
    draw(filling, image, row.Get<Image>());
  });
}

Task<> PictureColumn::draw(Scope& filling, std::string image, Ref<Image> row) {
  co_await Texture2DCacheTools::DrawImage(filling, image, row, pictures_, pictureWidth);
  if (row->overridePicture) row->SetNativeSize();
}

}  // namespace citywalk
