#pragma once
#include "framework/kernel/base_manager.hpp"

namespace citywalk {

// A web page over the app, between two margins.
class WebManager : public BaseManager<WebManager> {
 public:
  // Pixels of the screen. One page at a time: while it is open, a second one is ignored.
  void OpenWebView(const std::string& url, int pixelShift, int bottomPixel);
  void CloseWebView();
};

}  // namespace citywalk
