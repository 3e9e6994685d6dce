#include "app/places/scenic/scenic_spot_all_place_gui.hpp"

#include "app/places/page/place_info_gui.hpp"
#include "app/town/area/lbs_service.hpp"
#include "framework/screens/gui_header.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"

namespace citywalk {
HOST_COMPONENT(ScenicSpotAllPlaceGui);
HOST_COMPONENT(ScenicSpotPlaceItemView);

void ScenicSpotPlaceItemView::Show(const std::shared_ptr<ScenicSpotPlaceDto>& place, Scope& filling) {
  title->SetText(place->name);
  labels->Fill(place->Labels(), &PlaceInfoMainView::ShowLabel);
  cachedTextures_.Show(filling, place->ticket_cover, picture, 686);
  OnRowTap(*this, node(), [id = place->id] {
    GuiManager::Instance->Open<PlaceInfoGui>({PlaceInfoGuiType::Place, id});
  });
}

Task<> ScenicSpotAllPlaceGui::OnInitDataStart(Scope& opening) {
  auto& area = LBSService::Instance->CurrCityScenic();
  Header->SetTitle((area ? area->name : "") + "所有景点");
  co_await tableView->Show(
      [](int page, int limit) {
        return ScenicSpotService::Instance->GetPlacesByCount((page - 1) * limit, limit);
      },
      &ScenicSpotPlaceItemView::Show);
  co_await BaseGui::OnInitDataStart(opening);
}

}  // namespace citywalk
