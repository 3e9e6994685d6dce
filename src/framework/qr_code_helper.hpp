#pragma once
#include <string>

#include "host/picture.hpp"

namespace citywalk {

struct QrCodeHelper {
  // Black on white with its margin; none when the text is too long or the size too small.
  static SharedPicture GenerateQRCode(const std::string& qrcodeText, int width, int height);
};

}  // namespace citywalk
