#include "app/map/route/draw_line_by_image.hpp"

#include "app/map/location/map_service.hpp"

namespace citywalk {
HOST_COMPONENT(DrawLineByImage);

namespace {

void Show(CurveMeshBuilder& line, DrawLineByImage::Points points, CurveMeshBuilder::Kind kind,
          float angleLimit) {
  line.nodeList = std::move(points);
  line.ltag = kind;
  line.angleLimit = angleLimit;
  line.SetLine();
}

}  // namespace

void DrawLineByImage::SetNodeList(Points points) {
  const MapService& map = *MapService::Instance;
  if (map.CurMapLevel < std::ssize(map.MapDtos()))
    line->line_density = map.MapDtos()[map.CurMapLevel]->line_density;
  Show(*line, std::move(points), CurveMeshBuilder::Kind::Walk, 10);
}

void DrawLineByImage::SetRouteLine(Points points, float density) {
  packageLine->line_density = density;
  Show(*packageLine, std::move(points), CurveMeshBuilder::Kind::Line, 100);
}

void DrawLineByImage::SetAdvanceRouteLine(Points points) {
  Show(*packageAdvanceLine, std::move(points), CurveMeshBuilder::Kind::AdvanceLine, 100);
}

}  // namespace citywalk
