#pragma once
#include <string>

#include "host/drawing/image.hpp"

namespace citywalk {

struct QrCodeHelper {
  // Black on white with its margin; none when the text is too long or the size too small.
  static SharedPicture GenerateQRCode(const std::string& qrcodeText, int width, int height);
  static SharedPicture GenerateQRCode256(const std::string& str, int width, int height) {
    return GenerateQRCode(str, width, height);
  }
  static std::vector<std::uint32_t> Encode(const std::string& textForEncoding, int width, int height);
  static void CreatQR(Image& img, const std::string& qrcode, int width, int height);  // on a control
};

}  // namespace citywalk
