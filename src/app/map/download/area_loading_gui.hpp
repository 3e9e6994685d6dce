#pragma once
#include "framework/screens/base_gui.hpp"
#include "host/drawing/image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

enum class LoadingType { area, demoVideo };

// Shows how far a download is. Nothing else can be touched meanwhile.
class AreaLoadingGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void Close() override;

  void SetLoadType(LoadingType type);

 private:
  void LoadProgress(const Args& args) { show(args.Get<float>(0)); }
  void onClosed(const Args& args) { Close(); }
  void giveUp();
  void show(float share);

  Ref<Image> progress;
  Ref<Label> progressTxt, progressDes;
  Ref<Node> boat;
  FIELDS(AreaLoadingGui, BaseGui, progress, progressTxt, progressDes, boat)
};

}  // namespace citywalk
