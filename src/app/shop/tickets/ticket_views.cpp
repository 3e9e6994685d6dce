#include "app/shop/tickets/ticket_views.hpp"

#include "app/account/user_service.hpp"
#include "app/shop/detail/tags.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/text/comma_list.hpp"
#include "framework/text/general_text.hpp"
#include "framework/utils/utils.hpp"

namespace citywalk {
HOST_COMPONENT(TicketStoreItem);
HOST_COMPONENT(TicketDetailCenterItem);
HOST_COMPONENT(TicketDetailIntro);
HOST_COMPONENT(TicketDetailNotice);
HOST_COMPONENT(TicketDetailLine);
HOST_COMPONENT(TicketCommentItem);

void TicketStoreItem::SetData(const std::shared_ptr<TicketStoreInfoDto>& place, Scope& filling) {
  title->SetText(place->name);
  price->SetText(fmt::format("<size=26>¥</size>{:.7g}<size=26>起</size>", place->min_price));
  saleNum->SetText(fmt::format(GeneralText::SaleFormat, Utils::MoreNumber(place->sale_num)));
  recommendGo->SetActive(place->is_recom != 0);
  hotGo->SetActive(place->is_hot != 0);
  supplierText->SetText(place->supplier);
  ShowTags(*labelList, SplitAtCommas(place->labels));
  cachedTextures_.Show(filling, place->image, icon, 276);
  OnRowTap(*this, node(), [this] { OnClick(); });
}

void TicketDetailCenterItem::InitData(const TicketDetailTicketDto& ticket) {
  nameText->SetText(ticket.name);
  price->SetText(fmt::format(GeneralText::PriceFormat2, fmt::format("{:.7g}", ticket.price)));
  OnRowTap(*this, *buyBtn, [] { UserService::Instance->IsVisitor(true); });
}

void TicketDetailIntro::OnCreate() {
  OnTap(*this, *photoStr, [] { TipManager::Instance->ShowPhone(); });
  OnTap(*this, *noticeBtn, {this, [this] { OnNoticeClick(); }});
}

void TicketDetailIntro::InitData(const TicketDetailDto& place, bool onlyInfo) {
  nameText->SetText(place.name);
  introduceStr->SetText(place.intro);
  ruleContent->SetText(place.use_rule);
  ShowTags(*labels, SplitAtCommas(place.labels));
  outlineView->node().SetActive(!onlyInfo);
  if (!onlyInfo) outlineView->Fill(place.ticket, &TicketDetailCenterItem::InitData);
  contentImage->node().SetActive(!place.detail_img.empty());
  filling_.End();
  cachedTextures_.Show(filling_, place.detail_img, contentImage);
}

void TicketDetailNotice::InitData(const TicketDetailDto& place) {
  given_ = !place.purchase_note.empty();
  filling_.End();
  cachedTextures_.Show(filling_, place.purchase_note, rawImage);
}

void TicketDetailLine::InitData(const TicketDetailDto& place) {
  if (!place.attractions_json.empty()) article->Load(place.attractions_json, true, false, true);
}

void TicketCommentItem::SetData(const TicketCommentDto& comment, Scope& filling) {
  PackageCommentItem::SetData({.id = comment.id,
                               .user_id = comment.user_id,
                               .user_name = comment.user_name,
                               .icon_name = comment.icon_name,
                               .content = comment.content,
                               .star = comment.star,
                               .created_at = comment.created_at},
                              filling);
}

}  // namespace citywalk
