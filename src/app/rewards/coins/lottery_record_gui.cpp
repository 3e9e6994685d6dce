#include "app/rewards/coins/lottery_record_gui.hpp"

#include "app/account/user_service.hpp"
#include "framework/text/date_utils.hpp"

namespace citywalk {
HOST_COMPONENT(LotteryRecordItem);
HOST_COMPONENT(LotteryRecordGui);

void LotteryRecordItem::SetData(int number, const LotteryRecordDto& dto) {
  index->SetText(std::to_string(number + 1));
  contentText->SetText(fmt::format("{}x{}", dto.award_name, dto.award_num));
  time->SetText(dto.created_at ? DateUtils::Text(*dto.created_at, "yyyy-M-d H:m:s") : "");
}

Task<> LotteryRecordGui::OnInitDataStart(Scope& opening) {
  auto won = co_await UserService::Instance->GetGradeRecordsHph();
  records->Reset();
  for (int i = 0; auto& record : won) {
    records->RefreshData(i, record, [](int index, const LotteryRecordDto& dto, citywalk::Node& row) {
      row.Get<LotteryRecordItem>()->SetData(index, dto);
    });
    ++i;
  }
  nullRecord->SetActive(won.empty());
  co_await BaseGui::OnInitDataStart(opening);
}

}  // namespace citywalk
