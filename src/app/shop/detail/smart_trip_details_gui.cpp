#include "app/shop/detail/smart_trip_details_gui.hpp"

#include "app/shop/service/self_guide_tour_service.hpp"

namespace citywalk {
HOST_COMPONENT(SmartTripDetailsGui);

Task<> SmartTripDetailsGui::OnInitDataStart(Scope& opening) {
  auto& shop = *SelfGuideTourService::Instance;
  int variant = args.Need<int>(1);
  SharedPackageInfo package = co_await shop.GetPackageTourInfo(args.Need<int>(0));
  auto known = co_await shop.GetMiddlePacakge(variant);
  auto contents = known.value_or(std::vector<SharedMiddlePackage>());
  ContentView->SetData(variant, contents);
  ImageTextView->node().SetActive(package != nullptr);
  package ? empty->Hide() : empty->Show(known);
  if (package) co_await ImageTextView->Load(package->suggestion, true, false, true);
  co_await BaseGui::OnInitDataStart(opening);
}

}  // namespace citywalk
