#pragma once
#include "framework/kernel/base_manager.hpp"
#include "framework/screens/base_gui.hpp"

namespace citywalk {

// Web pages over the app, between two margins. Each belongs to a screen and shows only while that is in
// front, since it would cover whatever came over it.
class WebManager : public BaseManager<WebManager> {
 public:
  // Margins in pixels of the screen. A second page for the same screen is ignored while the first one is
  // open.
  void OpenWebView(const std::string& url, int pixelShift, int bottomPixel, BaseGui* screen = nullptr);
  void CloseWebView(BaseGui* screen = nullptr);  // without a screen: of the one in front

  void OnLateUpdate() override { show(); }

 private:
  struct View {
    Ref<BaseGui> Screen;
    std::string Address;
    glm::vec4 Margins;
  };
  std::vector<View>::iterator find(BaseGui* screen);
  void show();

  std::vector<View> views_;
};

}  // namespace citywalk
