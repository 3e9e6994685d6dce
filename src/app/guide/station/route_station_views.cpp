#include "app/guide/station/route_station_views.hpp"

#include "app/guide/station/route_stations_gui.hpp"
#include "app/lines/choosing/line_item.hpp"

namespace citywalk {
HOST_COMPONENT(RouteStationNullView);
HOST_COMPONENT(RouteStationListView);
HOST_COMPONENT(RouteStationPackageView);

void RouteStationListView::SetMyData(const Args& args) {
  auto lines = args.Get<std::vector<SharedMyLine>>(1);
  itemList->Reset();
  for (int i = 0; i < static_cast<int>(lines.size()); ++i)
    itemList->RefreshData(i, lines[i], &LineItem::SetData);
}

void RouteStationPackageView::SetMyData(const Args& args) {
  using Package = std::shared_ptr<TravelPackageRecomDto>;
  auto packages = args.Get<std::vector<Package>>(1);
  itemList->Fill(packages, [](const Package& package, citywalk::Node& row, Scope& filling) {
    row.FindDeep("Title")->Get<Label>()->SetText(package->name);
    row.FindDeep("Note")->Get<Label>()->SetText(fmt::format("{}", fmt::join(package->tag, " · ")));
    Texture2DCacheTools::DrawImage(filling, package->image, row.FindDeep("Picture")->Get<Image>(),
                                   RouteStationsGui::Instance->CachedTextures, 320);
  });
}

}  // namespace citywalk
