#include "app/shop/owned/package_itineraries_view.hpp"

#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/text/general_text.hpp"

namespace citywalk {
HOST_COMPONENT(PackageItinerariesView);

void PackageItinerariesView::OnCreate() {
  NameText->SetText(GeneralText::Package_GuideStr);
  EventTriggerListener::Get(*Guide).OnClick.Add(
      this, [this](Node*) { GuiManager::Instance->Open("MasterInfoGui", {masterId_}); });
}

void PackageItinerariesView::SetData(const SharedMaster& guide, const std::optional<StartPointInfo>& start,
                                     Scope& filling) {
  Guide->SetActive(guide != nullptr);
  Start->SetActive(start.has_value());
  txtSiteName->SetText(start ? start->name : "");
  node().SetHeight(guide || start ? 152 : 64);
  Texture2DCacheTools::CleanTexture(pictures_);
  if (!guide) return;
  masterId_ = guide->id;
  MasterNameText->SetText(guide->name);
  Texture2DCacheTools::DrawImage(filling, guide->image, MasterIcon, pictures_, 90);
}

}  // namespace citywalk
