#include "app/shop/tickets/check_book_gui.hpp"

#include "app/common/book_protocal_gui.hpp"
#include "app/shop/service/self_guide_tour_service.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/text/date_utils.hpp"
#include "framework/text/general_text.hpp"
#include "framework/utils/utils.hpp"

namespace citywalk {
HOST_COMPONENT(MyTicketItem);
HOST_COMPONENT(CheckBookGui);
HOST_COMPONENT(CheckBookItem);

namespace {

struct Buttons {
  const char* Text;
  bool Status, Check;
};
std::optional<Buttons> ButtonsOf(TicketStatus status) {
  using enum TicketStatus;
  switch (status) {
    case LoseEfficacy:
      return Buttons{"已过期", false, false};
    case UnBook:
      return Buttons{"去付款", false, false};
    case Booked:
    case InUse:
      return Buttons{"查看预约", true, true};
    case Completed:
    case ARefundOf:
    case NoEffective:
      return Buttons{"查看预约", true, false};
    case Redunded:
      return Buttons{"已退款", false, false};
  }
  return {};
}

std::string Span(const std::optional<ServerDate>& from, const std::optional<ServerDate>& to,
                 std::string_view form) {
  if (!from || !to) return "";
  return fmt::format(GeneralText::Package_EffectiveTimeFormat3, DateUtils::Text(*from, form),
                     DateUtils::Text(*to, form));
}

std::string Paper(const std::string& number) { return Utils::GetStarNo(number, 8, 4, 4); }

}  // namespace

void MyTicketItem::SetData(const MyTicketDto& ticket, Scope& filling) {
  titleText->SetText(ticket.place_name);
  itemNameText->SetText(ticket.name);
  stateText->SetText(EnumExtension::GetDescription(ticket.status));
  timeText->SetText(Span(ticket.start_time, ticket.end_time, "yyyy-MM-dd"));
  numText->SetText(fmt::format(GeneralText::MultipliedFormat1, ticket.qty));
  auto buttons = ButtonsOf(ticket.status).value_or(Buttons{"", false, false});
  statusText->SetText(buttons.Text);
  for (auto& button : {statusBtn, checkBtn})
    OnRowTap(*this, *button, [id = ticket.id] { GuiManager::Instance->Open<CheckBookGui>({id}); });
  statusBtn->SetActive(buttons.Status);
  checkBtn->SetActive(buttons.Check);
  btnViewGo->SetActive(buttons.Status || buttons.Check);
  Texture2DCacheTools::CleanTexture(cachedTextures_);
  Texture2DCacheTools::DrawImage(filling, ticket.image, image, cachedTextures_, 130, 130);
}

void CheckBookGui::Init() {
  BaseGui::Init();
  OnClick("Contract", [] {
    GuiManager::Instance->Open<BookProtocalGui>({GeneralText::AgreementURL(), "合同详情"});
  });
}

Task<> CheckBookGui::OnInitDataStart(Scope& opening) {
  constexpr const char* kDay = "yyyy -MM-dd";
  auto ticket = co_await SelfGuideTourService::Instance->GetMyTicketInfo(args.Need<int>(0));
  if (ticket.id == 0) throw std::runtime_error("the ticket can't be had");
  ticketName->SetText(ticket.name);
  useTime->SetText(ticket.created_at ? "使用日期：" + DateUtils::Text(*ticket.created_at, kDay) : "");
  effectiveTime->SetText(Span(ticket.start_time, ticket.end_time, kDay));
  ticketsNum->SetText(fmt::format("门票数量：{}", ticket.qty));
  nameInfo->SetText(ticket.buyer);
  certNo->SetText(Paper(ticket.id_card_no));
  phone->SetText(Utils::GetStarNo(ticket.mobile, 7, 3, 4));
  certNoList->Fill(ticket.items, &CheckBookItem::SetData);
  co_await BaseGui::OnInitDataStart(opening);
}

void CheckBookItem::SetData(const MyTicketInfoItem& visitor) {
  nameText->SetText(visitor.guest_name);
  idNum->SetText(Paper(visitor.id_card_no));
}

}  // namespace citywalk
