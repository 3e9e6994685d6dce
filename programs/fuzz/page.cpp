#include "framework/device/web_panel.hpp"
#include "host/text/text_layout.hpp"

using namespace citywalk;

// A web page, read into a text with markup and laid out.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  std::string_view html(reinterpret_cast<const char*>(data), size);
  WebPanel::FirstPicture(html, "http://example.org/page");
  TextStyle style;
  style.Markup = true;
  LayOutText(WebPanel::ReadableText(html), style, {600, 800});
  return 0;
}
