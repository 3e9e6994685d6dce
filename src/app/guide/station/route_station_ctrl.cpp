#include "app/guide/station/route_station_ctrl.hpp"

#include "app/lines/service/line_service.hpp"
#include "framework/kernel/bus_names.hpp"

namespace citywalk {
HOST_COMPONENT(RouteStationCtrl);

AnyValue RouteStationCtrl::ExecuteCommand(const std::string& command, const Args& args) {
  if (command == CmdName::Line_OpenPanel) {
    opening_.Stop();
    opening_ = getLineData(args.Get<RefreshRouteStationEvent>(0));
  }
  if (command == CmdName::Line_Cancle) {
    LineService::Instance->CancleLine(args.Get<int>(0) != 1);
    PostNotification(NotificationName::Line_CloseNotice, args);
  }
  return {};
}

Task<> RouteStationCtrl::getLineData(RefreshRouteStationEvent wanted) {
  if (!wanted.IsOpen) co_return PostNotification(NotificationName::Line_ClosePanel);
  PostNotification(NotificationName::Line_ChoosePanel, {wanted.ViewType});

  LineService& lines = *LineService::Instance;
  auto mine = co_await lines.GetMyLines();
  if (mine.empty()) {
    auto packages = co_await lines.GetTravelPackageRecom();
    bool any =
        packages && std::ranges::any_of(*packages, [](auto& package) { return package->is_recom != 0; });
    PostNotification(NotificationName::Line_SetPanelView,
                     {any ? LinePanelType::Package : LinePanelType::Null});
    if (any) PostNotification(NotificationName::Line_RefreshData, {LinePanelType::Package, *packages});
    co_return;
  }
  SharedLine line;
  if (lines.HaveRouteLine())
    line = lines.MapLine() ? lines.MapLine() : co_await lines.GetLine(lines.GetChooseUserLineId());
  if (line) lines.myLineId = line->id;
  PostNotification(NotificationName::Line_RefreshData,
                   {LinePanelType::List, mine, line, wanted.RefreshToggle});
  PostNotification(NotificationName::Line_SetPanelView, {wanted.ViewType});
}

}  // namespace citywalk
