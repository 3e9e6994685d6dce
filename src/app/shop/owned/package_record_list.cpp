#include "app/shop/owned/package_record_list.hpp"

#include "app/shop/controller/self_guide_package_ctrl.hpp"
#include "app/shop/owned/self_guide_tour_record_item.hpp"

namespace citywalk {
HOST_COMPONENT(PackageRecordList);

namespace {
auto& Records() { return SelfGuidePackageCtrl::Instance->RecordDatas; }
int Count() { return static_cast<int>(Records().size()); }
}  // namespace

void PackageRecordList::OnCreate() {
  PageTableView& table = *Get<PageTableView>();
  table.MaxLoadDataNum = 5;
  table.WaterfallTableView->SetCellCallback = [](IrregularTableViewCell* cell, int index) {
    if (index < Count()) DrawRow(cell->node(), &SelfGuideTourRecordItem::SetData, Records()[index]);
  };
  table.LoadData = {this, [this] { load(loading_); }};
}

void PackageRecordList::Load() {
  loading_.End();
  Get<PageTableView>()->ResetData(true);
  Get<PageTableView>()->Retry();
}

// That of the chosen line may come with a later page.
Task<> PackageRecordList::load(Scope& loading) {
  PageTableView& table = *Get<PageTableView>();
  int page = table.CurPage;
  SharedRecord first = Count() ? Records().front() : nullptr;
  if (!co_await SelfGuidePackageCtrl::Instance->LoadRecords(page, table.MaxLoadDataNum))
    co_return table.LoadFailed();
  if (page == 1) co_return table.Load(Count(), true);
  table.ReLoad(Count());
  if (Count() && first != Records().front()) table.WaterfallTableView->Refresh(Count());
}

}  // namespace citywalk
