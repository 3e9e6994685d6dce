#pragma once
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/drawing/image.hpp"

namespace citywalk {

// A picture of the visitor's travels, which the server makes and sends by itself, and the way to share it.
class TravelReportGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void Close() override;

 private:
  Task<> show(Scope& opening);
  Task<> share(Scope& opening);

  Ref<citywalk::Node> nullView, view, loadingView;
  Ref<Image> report;
  FIELDS(TravelReportGui, BaseGui, nullView, view, loadingView, report)
  std::string imageUrl;  // also of one that came while the page was closed
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
