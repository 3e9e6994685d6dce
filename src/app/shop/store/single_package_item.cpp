#include "app/shop/store/single_package_item.hpp"

#include "app/guide/station/route_stations_gui.hpp"
#include "app/shop/detail/tags.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "ui/text/text_line_extensions.hpp"

namespace citywalk {
HOST_COMPONENT(SinglePackageItem);

void SinglePackageItem::SetData(const std::shared_ptr<TravelPackageRecomDto>& package, Scope& filling) {
  packageName->SetText(TextLineExtensions::AstrictText(package->name, 8));
  ShowTags(*tagList, package->tag);
  Texture2DCacheTools::DrawImage(filling, package->image, packageImage,
                                 RouteStationsGui::Instance->CachedTextures, 320);
  OnRowTap(*this, *unlock, [package] {
    GuiManager::Instance->Open("PackageDetailGui", {package->goods_id, package->name, package->image});
  });
}

}  // namespace citywalk
