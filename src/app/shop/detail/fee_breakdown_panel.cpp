#include "app/shop/detail/fee_breakdown_panel.hpp"

#include "framework/text/general_text.hpp"
#include "host/stage/part.hpp"

namespace citywalk {
HOST_COMPONENT(BreakdownItem);
HOST_COMPONENT(FeeBreakdownPanel);

void BreakdownItem::SetData(const PackageAddingDetail& detail) {
  Title->SetText(detail.Title);
  AllPrice->SetText(fmt::format(GeneralText::PriceFormat, fmt::format("{:.7g}", detail.Price())));
  itemList->Fill(detail.Items, [](const PackageAddingDetailItem& item, Node& row) {
    Part<Label>(row, "Name").SetText(item.Name);
    Part<Label>(row, "Price").SetText(item.PriceStr());
  });
}

void FeeBreakdownPanel::Open() {
  UpdateView();
  SheetPanel::Open();
}

void FeeBreakdownPanel::UpdateView() {
  itemList->Fill(SelfGuidePackageCtrl::Instance->PackageAddingDetails(), &BreakdownItem::SetData);
}

}  // namespace citywalk
