#pragma once
#include "app/shop/detail/package_comment_item.hpp"
#include "app/shop/records/ticket_dto.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "host/drawing/raw_image.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/media/image_text_view.hpp"
#include "ui/scrolling/sheet_panel.hpp"

namespace citywalk {

// A place that sells tickets, in the store's list.
class TicketStoreItem : public Component {
 public:
  void SetData(const std::shared_ptr<TicketStoreInfoDto>& place, Scope& filling);
  Callback<> OnClick;

 private:
  Ref<RawImage> icon;
  Ref<Label> title, price, saleNum, supplierText;
  Ref<Node> recommendGo, hotGo;
  Ref<ItemList> labelList;
  FIELDS(TicketStoreItem, Component, icon, title, price, saleNum, supplierText, recommendGo, hotGo, labelList)
  Texture2DCacheTools::Names cachedTextures_;
};

// A kind of ticket that a place sells.
class TicketDetailCenterItem : public Component {
 public:
  void InitData(const TicketDetailTicketDto& ticket);

 private:
  Ref<Label> nameText, price;
  Ref<Node> buyBtn;
  FIELDS(TicketDetailCenterItem, Component, nameText, price, buyBtn)
};

// What such a place is, and its tickets.
class TicketDetailIntro : public Component {
 public:
  void InitData(const TicketDetailDto& place, bool onlyInfo);  // onlyInfo: without the tickets
  Callback<> OnNoticeClick;

  void OnCreate() override;

 private:
  Ref<Label> nameText, introduceStr, ruleContent;
  Ref<ItemList> labels, outlineView;  // its tickets
  Ref<RawImage> contentImage;
  Ref<Node> photoStr, noticeBtn;
  FIELDS(TicketDetailIntro, Component, nameText, introduceStr, ruleContent, labels, outlineView, contentImage,
         photoStr, noticeBtn)
  Texture2DCacheTools::Names cachedTextures_;
  Scope filling_{*this};
};

// What to know before buying: a picture. Without one there is no sheet.
class TicketDetailNotice : public SheetPanel {
 public:
  void InitData(const TicketDetailDto& place);
  void Open() {
    if (given_) SheetPanel::Open();
  }

 private:
  Ref<RawImage> rawImage;
  FIELDS(TicketDetailNotice, SheetPanel, rawImage)
  bool given_ = false;
  Texture2DCacheTools::Names cachedTextures_;
  Scope filling_{*this};
};

// What there is to see, as an article.
class TicketDetailLine : public Component {
 public:
  void InitData(const TicketDetailDto& place);

 private:
  Ref<ImageTextView> article;
  FIELDS(TicketDetailLine, Component, article)
};

class TicketCommentItem : public PackageCommentItem {
 public:
  void SetData(const TicketCommentDto& comment, Scope& filling);
};

}  // namespace citywalk
