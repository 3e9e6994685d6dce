#include "host/drawing/graphic.hpp"

namespace citywalk {

Material& Graphic::OwnMaterial() {
  if (!material)
    material = std::make_shared<Material>();
  else if (material.use_count() > 1)
    material = std::make_shared<Material>(*material);
  return *material;
}

}  // namespace citywalk
