#include "host/drawing/graphic.hpp"

#include <bit>

namespace citywalk {

Material& Graphic::OwnMaterial() {
  if (!material)
    material = std::make_shared<Material>();
  else if (material.use_count() > 1)
    material = std::make_shared<Material>(*material);
  return *material;
}

std::size_t Graphic::LookHash() const {
  std::size_t hash = std::bit_cast<std::uint32_t>(color);
  return material ? hash * 31 + material->Hash() : hash;
}

}  // namespace citywalk
