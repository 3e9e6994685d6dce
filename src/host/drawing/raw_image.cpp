#include "host/drawing/raw_image.hpp"

namespace citywalk {

HOST_COMPONENT(RawImage);

void RawImage::Paint(Brush& brush) {
  if (Shown()) Image::Paint(brush);
}

}  // namespace citywalk
