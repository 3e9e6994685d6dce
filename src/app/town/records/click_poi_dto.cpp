#include "app/town/records/click_poi_dto.hpp"

#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"

namespace citywalk {

void ClickPoi(ClickPoiDto point) {
  Core::Instance->SendCommand(CtrlName::MapCtrl, CmdName::ClickPoi, {std::move(point)});
}

}  // namespace citywalk
