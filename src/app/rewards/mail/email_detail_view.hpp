#pragma once
#include "assets/texture_2d_cache_tools.hpp"
#include "host/text/label.hpp"
#include "records/mails.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/scrolling/sheet_panel.hpp"

namespace citywalk {

class EmailAwardItem : public Component {
 public:
  void SetAwardItem(const EmailAwardDto& award, Scope& filling);

 private:
  Ref<Image> icon;
  Ref<Label> awardName, numText;
  FIELDS(EmailAwardItem, Component, icon, awardName, numText)
  Texture2DCacheTools::Names cachedTextures_;
};

// One mail, and what it brings.
class EmailDetailView : public SheetPanel {
 public:
  void SetDetailView(const EmailDetailDto& mail);
  void GetAwardRefresh(const std::string& id);  // this one has been claimed
  Callback<const std::string&> Claim;           // the mail's id

  void OnCreate() override;
  void OnLayout() override;

 private:
  Ref<Label> content, leftTime;
  Ref<ItemList> awards;
  Ref<Node> getAwardBtn, hasGotBtn;
  FIELDS(EmailDetailView, SheetPanel, content, leftTime, awards, getAwardBtn, hasGotBtn)
  std::string emailId_;
};

}  // namespace citywalk
