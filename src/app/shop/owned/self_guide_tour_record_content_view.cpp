#include "app/shop/owned/self_guide_tour_record_content_view.hpp"

#include "app/shop/owned/self_guide_tour_conten_item.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(SelfGuideTourRecordContentView);

void SelfGuideTourRecordContentView::OnCreate() {
  OnTap(*this, *lineDetailBtn, {this, &SelfGuideTourRecordContentView::openTheme});
}

void SelfGuideTourRecordContentView::Show(const SharedRecord& record, Scope& filling) {
  constexpr int kExpired = 3;
  lineId_ = record->tourism_line_id;
  userLineId_ = record->user_line_id;
  lineDetailBtn->SetActive(record->status != kExpired);
  itinerariesView->SetData(record->talent_info, record->start_point_info, filling);
  if (contents->node().ActiveSelf())
    contents->Fill(record->user_package_items, [&](const UserPackageItem& item, Node& row) {
      row.Get<SelfGuideTourContenItem>()->SetData(item, *record);
    });
}

void SelfGuideTourRecordContentView::openTheme() {
  Args line{lineId_};
  if (SettingService::Instance->IsOwnLine(userLineId_)) line.Add(userLineId_);
  GuiManager::Instance->Open("ThemeGui", line);
}

}  // namespace citywalk
