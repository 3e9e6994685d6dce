#include "framework/device/web_manager.hpp"

#include "framework/screens/gui_manager.hpp"
#include "host/device/device.hpp"

namespace citywalk {
HOST_COMPONENT(WebManager);

std::vector<WebManager::View>::iterator WebManager::find(BaseGui* screen) {
  return std::ranges::find(views_, screen, [](View& view) { return view.Screen.Get(); });
}

void WebManager::OpenWebView(const std::string& url, int pixelShift, int bottomPixel, BaseGui* screen) {
  if (!screen) screen = GuiManager::Instance->Front();
  if (find(screen) != views_.end()) return;
  std::string address;
  for (char c : url) c == ' ' ? address += "%20" : address += c;
  views_.push_back({screen, address, {0, pixelShift, 0, bottomPixel}});
  show();
}

void WebManager::CloseWebView(BaseGui* screen) {
  auto view = find(screen ? screen : GuiManager::Instance->Front());
  if (view != views_.end()) views_.erase(view);
  show();
}

void WebManager::show() {
  WebPage& page = host().Device.WebPage;
  std::erase_if(views_, [](View& view) { return view.Screen.Expired(); });
  if (views_.empty()) return page.Close();
  auto view = find(GuiManager::Instance->Front());
  page.SetShown(view != views_.end());
  if (view != views_.end() && page.Address() != view->Address) page.Open(view->Address, view->Margins);
}

}  // namespace citywalk
