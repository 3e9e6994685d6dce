#pragma once
#include "app/rewards/mail/email_detail_view.hpp"
#include "framework/screens/base_gui.hpp"
#include "ui/lists/list_note.hpp"

namespace citywalk {

class EmailViewItem : public Component {
 public:
  void SetData(const EmailDto& emailDto);
  static std::string GetTimeStr(ServerDate curTime, ServerDate time);  // "昨天"

 private:
  Ref<Label> title, time;
  Ref<Node> redPoint, gift;
  Color unclaimed, claimed;  // of the title
  FIELDS(EmailViewItem, Component, title, time, redPoint, gift, unclaimed, claimed)
};

// The visitor's mail. What it brings is claimed mail by mail or all at once; then all can be deleted.
class EmailGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnDisappearStart() override;

 private:
  Task<> refreshEmailList(Scope& opening);
  void show(const std::optional<std::vector<EmailDto>>& mails);
  Task<> openMail(Scope& opening, std::string id);
  Task<> claim(Scope& opening, std::string id);
  Task<> deleteAll(Scope& opening);
  Task<> restDeleting();
  void letDelete(bool allowed);

  Ref<ItemList> mails;
  Ref<EmailDetailView> detailView;
  Ref<Node> getBtn, deleteBtn;
  Ref<ListNote> noEmail;
  FIELDS(EmailGui, BaseGui, mails, detailView, getBtn, deleteBtn, noEmail)
};

}  // namespace citywalk
