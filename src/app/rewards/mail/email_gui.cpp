#include "app/rewards/mail/email_gui.hpp"

#include "app/account/user_ctrl.hpp"
#include "app/common/common_service.hpp"
#include "app/rewards/mail/email_ctrl.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/core.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/text/date_utils.hpp"
#include "host/controls/button.hpp"
#include "host/host.hpp"

namespace citywalk {
HOST_COMPONENT(EmailGui);
HOST_COMPONENT(EmailViewItem);

std::string EmailViewItem::GetTimeStr(ServerDate curTime, ServerDate time) {
  auto days = std::chrono::duration_cast<std::chrono::days>(curTime - time).count();
  if (days < 0) return "今天";  // the phone's clock is behind
  if (days == 0) return DateUtils::Text(curTime, "dd") == DateUtils::Text(time, "dd") ? "今天" : "昨天";
  return days <= 7 ? fmt::format("{}天前", days + 1) : days <= 30 ? "一周前" : "一月前";
}

void EmailViewItem::SetData(const EmailDto& mail) {
  title->SetText(mail.title);
  title->color = mail.is_get ? claimed : unclaimed;
  time->SetText(mail.send_time ? GetTimeStr(host().Clock.Today(), *mail.send_time) : "");
  redPoint->SetActive(!mail.is_read);
  gift->SetActive(!mail.is_get);
}

void EmailGui::Init() {
  BaseGui::Init();
  OnClick("GetBtn", {this, [this] { claim(Opening(), ""); }}, "gold");
  OnClick("DeleteBtn", {this, [this] { deleteAll(Opening()); }});
  detailView->Claim = {this, [this](const std::string& id) { claim(Opening(), id); }};
}

Task<> EmailGui::OnInitDataStart(Scope& opening) {
  show(co_await CommonService::Instance->GetUserMails());
  co_await BaseGui::OnInitDataStart(opening);
}

void EmailGui::OnDisappearStart() {
  detailView->node().SetActive(false);
  SendCommand(CtrlName::UserCtrl, CmdName::RefreshUserInfo, {RefreshUserInfo{}});
}

// What is listed stays if it can't be had anew.
Task<> EmailGui::refreshEmailList(Scope& opening) {
  if (auto list = co_await CommonService::Instance->GetUserMails()) show(list);
}

// All can be deleted once nothing is left to claim.
void EmailGui::show(const std::optional<std::vector<EmailDto>>& known) {
  auto list = known.value_or(std::vector<EmailDto>());
  if (known)
    SendCommand(CtrlName::EmailCtrl, CmdName::Email_UnReadRedPoint,
                {!std::ranges::all_of(list, &EmailDto::is_read)});
  bool all_claimed = std::ranges::all_of(list, &EmailDto::is_get);
  if (getBtn->ActiveSelf() && all_claimed) restDeleting();
  getBtn->SetActive(!all_claimed);
  deleteBtn->SetActive(all_claimed && !list.empty());
  noEmail->Show(known);
  mails->Fill(list, [this](const EmailDto& mail, Node& row) {
    row.Get<EmailViewItem>()->SetData(mail);
    OnRowTap(*this, row, [this, id = mail.id] { openMail(Opening(), id); });
  });
}

Task<> EmailGui::openMail(Scope& opening, std::string id) {
  BusyHold busy({1});  // another one would take its place
  auto mail = co_await CommonService::Instance->GetMailInfo(id);
  if (!mail) co_return;
  detailView->SetDetailView(*mail);
  refreshEmailList(opening);
}

// What was done although its answer got lost is seen in the list.
Task<> EmailGui::claim(Scope& opening, std::string id) {
  BusyHold busy({0});
  if (co_await Core::Instance->GetController<EmailCtrl>(CtrlName::EmailCtrl)->GetEmailAwards(id))
    detailView->GetAwardRefresh(id);
  else if (detailView->node().ActiveSelf())
    co_return co_await openMail(opening, id);
  co_await refreshEmailList(opening);
}

// It comes where 一键领取 was, and a second tap there empties nothing.
Task<> EmailGui::restDeleting() {
  constexpr double kRest = 3;
  letDelete(false);
  co_await Seconds(kRest);
  letDelete(true);
}

void EmailGui::letDelete(bool allowed) {
  deleteBtn->Get<Button>()->SetInteractable(allowed);
  EventTriggerListener::Get(*deleteBtn).IsDelay = allowed;
}

Task<> EmailGui::deleteAll(Scope& opening) {
  BusyHold busy({0});
  if (co_await CommonService::Instance->ClearAllEmail()) co_return show(std::vector<EmailDto>());
  co_await refreshEmailList(opening);
}

}  // namespace citywalk
