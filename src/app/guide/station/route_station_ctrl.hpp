#pragma once
#include "framework/kernel/controller_base.hpp"
#include "framework/kernel/event_records.hpp"

namespace citywalk {

// "RouteStationCtrl": opens the sheet of lines and stations with what belongs in it, and closes the line.
class RouteStationCtrl : public ControllerBase {
 public:
  AnyValue ExecuteCommand(const std::string& command, const Args& args) override;

 private:
  Task<> getLineData(RefreshRouteStationEvent wanted);

  Task<> opening_;
};

}  // namespace citywalk
