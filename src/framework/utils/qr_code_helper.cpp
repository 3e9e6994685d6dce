#include "framework/utils/qr_code_helper.hpp"

#include <qrencode.h>

namespace citywalk {

SharedPicture QrCodeHelper::GenerateQRCode(const std::string& qrcodeText, int width, int height) {
  auto pixels = Encode(qrcodeText, width, height);
  return pixels.empty() ? nullptr : Picture::Of(width, height, std::move(pixels));
}

void QrCodeHelper::CreatQR(Image& img, const std::string& qrcode, int width, int height) {
  img.picture = GenerateQRCode(qrcode, width, height);
  img.overridePicture = nullptr;
  img.node().Touch();
}

std::vector<std::uint32_t> QrCodeHelper::Encode(const std::string& textForEncoding, int width, int height) {
  constexpr int kMargin = 4;  // in dots, as readers need it
  constexpr std::uint32_t kBlack = 0xFF000000, kWhite = 0xFFFFFFFF;
  std::unique_ptr<QRcode, decltype(&QRcode_free)> code(
      QRcode_encodeString(textForEncoding.c_str(), 0, QR_ECLEVEL_M, QR_MODE_8, 1), &QRcode_free);
  int dot = code ? std::min(width, height) / (code->width + 2 * kMargin) : 0;
  if (dot < 1) return {};

  std::vector<std::uint32_t> pixels(static_cast<size_t>(width) * height, kWhite);
  int left = (width - dot * code->width) / 2, top = (height - dot * code->width) / 2;
  for (int y = 0; y < dot * code->width; ++y)
    for (int x = 0; x < dot * code->width; ++x)
      if (code->data[y / dot * code->width + x / dot] & 1) pixels[(top + y) * width + left + x] = kBlack;
  return pixels;
}

}  // namespace citywalk
