#include "app/rewards/awards/award_item.hpp"

#include "app/rewards/awards/use_award_gui.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/text/date_utils.hpp"
#include "host/device/device.hpp"
#include "host/host.hpp"
#include "ui/text/text_line_extensions.hpp"

namespace citywalk {
HOST_COMPONENT(AwardItem);

namespace {
bool IsOverTime(const AwardDto& award) {
  return award.expire_date && *award.expire_date < host().Clock.Today();
}
}  // namespace

std::string AwardItem::TimeText(const AwardDto& award) {
  if (!award.expire_date) return "长期有效";
  return fmt::format("限{}前兑换", DateUtils::Text(*award.expire_date, "yyyy.MM.dd"));
}

void AwardItem::SetAward(const AwardDto& award, Scope& filling) {
  bool over_time = IsOverTime(award);
  awardText->SetText(award.is_use ? "已使用" : over_time ? "已过期" : "立即使用");
  bool done = award.is_use || over_time;
  awardText->color = done ? over : ready;
  awardBg->node().SetAlpha(done ? 0.5f : 1);
  awardTime->SetText(TimeText(award));
  TextLineExtensions::SetTextomit(*awardName, award.name, 6);
  cachedTextures_.Show(filling, award.award_bg_image, awardBg, 331, 160);
  OnRowTap(
      *this, node(), [award] { tapped(award); }, "Click");
}

void AwardItem::tapped(const AwardDto& award) {
  if (IsOverTime(award)) return TipManager::Instance->Toast("已过期");
  if (award.is_souvenir) return host().Device.Browse(award.souvenir_url);
  GuiManager::Instance->Open<UseAwardGui>({award});
}

}  // namespace citywalk
