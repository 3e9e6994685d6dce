#include "app/ar/camera/identify_view.hpp"

#include "app/ar/camera/identify_figure_helper.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/text/line_breaks.hpp"

namespace citywalk {
HOST_COMPONENT(IdentifyView);

void IdentifyView::OnCreate() {
  OnTap(*this, *collectionBtn, {this, [this] { Start(); }});
  OnTap(*this, *closeBtn, {this, [this] { Leave(); }}, "exit");
}

bool IdentifyView::IsFor(const ExploreDto& point) {
  return point.recog_type > 1 && IdentifyFigureHelper::Reference(point.discern_code);
}

void IdentifyView::Show(const ExploreDto& point, Scope& opening) {
  constexpr int kTakePhoto = 3;
  txtTask->SetText(point.recog_type == kTakePhoto ? "照着它拍一张" : "找到它，放进镜头里");
  txtName->SetText(point.discern_name.empty() ? point.name : point.discern_name);
  txtTitle->SetText(WithLineBreaks(point.recog_text));
  cachedTextures_.Show(opening, point.discern_img, imgTip, 320);
  node().SetActive(true);
}

}  // namespace citywalk
