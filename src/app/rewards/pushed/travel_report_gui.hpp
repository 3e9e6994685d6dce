#pragma once
#include "app/rewards/sharing/third_share_gui.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/drawing/raw_image.hpp"
#include "ui/lists/list_note.hpp"

namespace citywalk {

// The picture that the server makes of the visitor's travels and sends when it is ready.
class TravelReportGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnDisappearStart() override;

 private:
  void received(const Args& args);
  void show();
  Task<> wait(Scope& showing);
  Task<> share();

  Ref<RawImage> report;
  Ref<Node> loadingView, view;
  Ref<ListNote> nullView;
  FIELDS(TravelReportGui, BaseGui, report, loadingView, view, nullView)
  std::optional<std::string> imageUrl_;  // of the latest report; empty while there is none to be had
  Scope showing_{*this};
  Ref<ThirdShareGui> thirdShareGui_;
  Texture2DCacheTools::Names cachedTextures_;
};

}  // namespace citywalk
