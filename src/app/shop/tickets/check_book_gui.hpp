#pragma once
#include "app/shop/records/ticket_dto.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// A ticket that the visitor owns, in a list.
class MyTicketItem : public Component {
 public:
  void SetData(const MyTicketDto& ticket, Scope& filling);

 private:
  Ref<Label> titleText, itemNameText, stateText, timeText, numText, statusText;
  Ref<Node> statusBtn, checkBtn, btnViewGo;
  Ref<RawImage> image;
  FIELDS(MyTicketItem, Component, titleText, itemNameText, stateText, timeText, numText, statusText,
         statusBtn, checkBtn, btnViewGo, image)
  Texture2DCacheTools::Names cachedTextures_;
};

// For whom a ticket was booked, and when: [its id].
class CheckBookGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Ref<Label> ticketName, useTime, effectiveTime, ticketsNum, nameInfo, certNo, phone;
  Ref<ItemList> certNoList;
  FIELDS(CheckBookGui, BaseGui, ticketName, useTime, effectiveTime, ticketsNum, nameInfo, certNo, phone,
         certNoList)
};

// One of the visitors it is for.
class CheckBookItem : public Component {
 public:
  void SetData(const MyTicketInfoItem& visitor);

 private:
  Ref<Label> nameText, idNum;
  FIELDS(CheckBookItem, Component, nameText, idNum)
};

}  // namespace citywalk
