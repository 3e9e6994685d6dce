#include "app/lines/authoring/route_pos_tool.hpp"

#include "app/map/route/draw_line_by_image.hpp"
#include "app/map/screen/map_root_gui.hpp"
#include "framework/settings/setting_service.hpp"
#include "host/stage/node_copy.hpp"

namespace citywalk {
HOST_COMPONENT(ToolDrawLinePos);
HOST_COMPONENT(RoutePosTool);

namespace {

DrawLineByImage& Way() { return *MapRootGui::Instance->node().GetBelow<DrawLineByImage>().front(); }

}  // namespace

void RoutePosTool::SetWork(bool isWork) {
  IsWork = isWork;
  node().SetActive(isWork);
  if (isWork) return;
  Way().ResetNodeList();
  for (auto& place : Places) place->SetActive(true);
}

void RoutePosTool::AddPos() {
  if (!IsWork) return;
  Node& made = node().Add(Copy(*PosItem));
  made.SetActive(true);
  Ref<ToolDrawLinePos> point = made.Get<ToolDrawLinePos>();
  if (!posList_.empty() && posList_.back()) point->Pixel = posList_.back()->Pixel;
  posList_.push_back(point);
  point->Order->SetText(std::to_string(posList_.size()));
}

void RoutePosTool::Record() {
  DrawLineByImage::Points way;
  std::string text;
  for (auto& point : posList_) {
    if (!point) continue;
    way.push_back(point->Pixel);
    text += fmt::format("{}{:.7g},{:.7g}", text.empty() ? "" : "|", point->Pixel.x, point->Pixel.y);
  }
  Way().SetNodeList(std::move(way));
  SettingService::Instance->SetRouteLine(text);
}

void RoutePosTool::SwitchPlaces() {
  if (!IsWork) return;
  for (auto& place : Places) place->SetActive(!place->ActiveSelf());
}

}  // namespace citywalk
