#include "host/drawing/picture.hpp"

extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* bytes, std::size_t size) {
  try {
    citywalk::DecodePicture({bytes, size});
  } catch (const citywalk::PictureError&) {
  }
  return 0;
}
