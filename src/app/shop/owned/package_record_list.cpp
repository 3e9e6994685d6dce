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
  table.LoadData = {this, [this] { loadMore(loading_); }};
}

void PackageRecordList::Load() {
  loading_.End();
  load(loading_);
}

Task<> PackageRecordList::load(Scope& loading) {
  PageTableView& table = *Get<PageTableView>();
  table.ResetData(true);
  co_await SelfGuidePackageCtrl::Instance->LoadRecords(1, table.MaxLoadDataNum);
  table.Load(Count(), true);
}

Task<> PackageRecordList::loadMore(Scope& loading) {
  PageTableView& table = *Get<PageTableView>();
  SharedRecord first = Count() ? Records().front() : nullptr;
  co_await SelfGuidePackageCtrl::Instance->LoadRecords(table.CurPage, table.MaxLoadDataNum);
  table.ReLoad(Count());
  bool moved = Count() && first != Records().front();
  if (moved) table.WaterfallTableView->Refresh(Count());
}

}  // namespace citywalk
