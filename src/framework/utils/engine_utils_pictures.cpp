#include "framework/utils/engine_utils.hpp"

namespace citywalk {
namespace {

// The picture's height for each unit of its width, after the control took its size.
float Steepness(Image& image) {
  image.SetNativeSize();
  glm::vec2 size = image.node().Size();
  return size.x > 0 && size.y > 0 ? size.y / size.x : 1;
}

template <class Outside>
SharedPicture MakeClear(SharedPicture texture, Outside outside) {
  for (int y = 0; y < texture->Height(); ++y)
    for (int x = 0; x < texture->Width(); ++x)
      if (outside(x, y)) texture->Row(y)[x] &= 0xFFFFFF;
  texture->Apply();
  return texture;
}

}  // namespace

void EngineUtils::ChangeImageSprite(Image* image, SharedPicture texture) {
  if (!image || !texture) return;
  image->overridePicture = std::move(texture);
  image->node().Touch();
}

void EngineUtils::ChangeRawImageSprite(RawImage* image, SharedPicture texture, bool nativeSize) {
  if (!image) return;
  image->picture = std::move(texture);
  image->node().Touch();
  if (nativeSize) image->SetNativeSize();
}

void EngineUtils::ResetImageSizeByshowSize(Image* image, glm::vec2 showSize) {
  if (!image) return;
  float steepness = Steepness(*image);
  image->node().SetSize(steepness > 1 ? glm::vec2(showSize.x, showSize.x * steepness)
                                      : glm::vec2(showSize.y / steepness, showSize.y));
}

void EngineUtils::ResetRawImageSizeByshowSize(RawImage* image, glm::vec2 showSize) {
  if (!image) return;
  float steepness = Steepness(*image);
  image->node().SetSize(steepness >= 1 ? glm::vec2(showSize.x, showSize.x * steepness)
                                       : glm::vec2(showSize.y / steepness, showSize.y));
}

void EngineUtils::SetMaterialFloat(Graphic* control, const Numbers& numbers, bool newMaterial) {
  if (!control) return;
  Material& material = newMaterial || !control->material ? control->OwnMaterial() : *control->material;
  for (auto& [name, value] : numbers) material.Set(name, value);
  control->node().Touch();
}

SharedPicture EngineUtils::ScaleTexture(const Picture& texture, int width, int height) {
  auto scaled = std::make_shared<Picture>(width, height);
  for (int y = 0; y < height; ++y)
    for (int x = 0; x < width; ++x)
      scaled->Set(x, y, texture.Sample(glm::vec2(x, y) / glm::vec2(width, height)));
  scaled->Apply();
  return scaled;
}

SharedPicture EngineUtils::CutCircle(SharedPicture texture, float radius) {
  glm::vec2 center = glm::vec2(texture->Width(), texture->Height()) / 2.0f;
  return MakeClear(std::move(texture),
                   [=](int x, int y) { return glm::distance(glm::vec2(x, y), center) > radius; });
}

SharedPicture EngineUtils::CutButton(SharedPicture texture, float height) {
  return MakeClear(std::move(texture), [=](int, int y) { return static_cast<float>(y) <= height; });
}

SharedPicture EngineUtils::TextureToTexture2D(const Picture& texture) {
  auto copy = std::make_shared<Picture>(texture.Width(), texture.Height());
  for (int y = 0; y < texture.Height(); ++y) std::ranges::copy(texture.Row(y), copy->Row(y).begin());
  copy->Apply();
  return copy;
}

}  // namespace citywalk
