#include "framework/device/web_manager.hpp"

#include "host/device/device.hpp"

namespace citywalk {
HOST_COMPONENT(WebManager);

void WebManager::OpenWebView(const std::string& url, int pixelShift, int bottomPixel) {
  WebPage& page = host().Device.WebPage;
  if (!page.Address().empty()) return;
  std::string address;
  for (char c : url) c == ' ' ? address += "%20" : address += c;
  page.Open(address, {0, pixelShift, 0, bottomPixel});
}

void WebManager::CloseWebView() { host().Device.WebPage.Close(); }

}  // namespace citywalk
