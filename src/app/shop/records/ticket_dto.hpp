/*
 * Describes tickets along their whole way. A condition narrows the list of places, a place's
 * detail carries the tickets on sale, an order goes out and is answered, and the user's own
 * tickets come back in a short form for lists and a full one with items. Ticket and order have
 * separate state enums, whose Descriptions tables supply the screen texts. Generic code sees just
 * the members named in a BOOST_DESCRIBE_STRUCT list, so struct and list have to be changed
 * together.
 */
#pragma once
#include "app/town/records/place_dto.hpp"
#include "framework/utils/enum_extension.hpp"
#include "records/awards.hpp"

namespace citywalk {

// Of a ticket or food voucher that the user owns.
enum class TicketStatus {
  // The rest count on from here: UnBook is 0, Booked 1, InUse 2, Completed 3, ARefundOf 4,
  // Redunded 5 and NoEffective 6.
  LoseEfficacy = -1,
  UnBook,
  Booked,
  InUse,
  Completed,
  ARefundOf,
  Redunded,
  NoEffective
};
constexpr auto Descriptions(TicketStatus) {
  using enum TicketStatus;
  // UnBook is shown as not yet paid, and Booked as waiting to be used. LoseEfficacy and
  // NoEffective have texts of their own, expired against invalid, so one can't stand in for the
  // other.
  return EnumTexts<TicketStatus>({{LoseEfficacy, "已过期 "},
                                  {UnBook, "未付款"},
                                  {Booked, "待使用"},
                                  {InUse, "使用中"},
                                  {Completed, "已使用"},
                                  {ARefundOf, "退款中"},
                                  {Redunded, "已退款"},
                                  {NoEffective, "已失效"}});
}

// Where it came from.
enum class TicketFromType { Order, Package };
// The argument serves only to pick this overload; its value is not looked at.
constexpr auto Descriptions(TicketFromType) {
  return EnumTexts<TicketFromType>({{TicketFromType::Order, "订单"}, {TicketFromType::Package, "套餐"}});
}

// Shares names with TicketStatus but not their numbers: ARefundOf is 2 here and 4 there, Redunded
// 3 here and 5 there. A number from one must not be cast to the other.
enum class TicketOrderStatus { RedundFailed = -1, NonePay, Paied, ARefundOf, Redunded };
// The using enum stays inside the function, so the names shared with the other ticket enums don't
// clash.
constexpr auto Descriptions(TicketOrderStatus) {
  using enum TicketOrderStatus;
  return EnumTexts<TicketOrderStatus>({{RedundFailed, "退款失败 "},
                                       {NonePay, "待支付"},
                                       {Paied, "已下单"},
                                       {ARefundOf, "退款中"},
                                       {Redunded, "已退款"}});
}

// All is 0, Booked 1 and UnBooked 2, so the number can't be read as a yes or no for being booked.
enum class TicketBookType { All, Booked, UnBooked };
constexpr auto Descriptions(TicketBookType) {
  using enum TicketBookType;
  return EnumTexts<TicketBookType>({{All, "全部"}, {Booked, "已预约"}, {UnBooked, "未预约"}});
}

// Final is 0 and so the order that a fresh TicketConditionDto asks for.
enum class TicketStoreInfoSort { Final, Sale, Hot };
enum class TicketUsingType { All, PlayToUse };

// Which places a list of tickets asks for.
struct TicketConditionDto {
  // This struct has no BOOST_DESCRIBE_STRUCT, so code that walks over described members can't take
  // it; its fields have to be named one by one.
  std::string city;
  int scenic = 0, limit = 0, page = 0;
  std::string keyword;
  TicketStoreInfoSort orderby{};
};

// A place that sells tickets, in a list.
struct TicketStoreInfoDto {
  int id = 0;
  std::string name, image;
  int sale_num = 0;
  // A text here, while MyTicketInfoDto holds scenic_id as a number.
  std::string labels, scenic_id;
  int is_recom = 0, is_hot = 0;
  // A text here and an int in TicketDetailDto, so the value can't be handed straight from one
  // record to the other.
  std::string popular;
  float min_price = 0;
  std::string supplier;
};
BOOST_DESCRIBE_STRUCT(TicketStoreInfoDto, (),
                      (id, name, image, sale_num, labels, scenic_id, is_recom, is_hot, popular, min_price,
                       supplier))

struct TicketDetailTicketDto {
  // A text, unlike goods_id and place_id beside it, so take care which one a call asks for.
  std::string id;
  int goods_id = 0, place_id = 0, channel = 0, min_order_num = 0, max_order_num = 0;
  std::string name, code;
  float market_price = 0, price = 0;
  int max_order_advance_days = 0, order_advance_days = 0;
  // Year first and padded with zeros, such dates sort rightly as plain text: "2026-05-01" comes
  // before "2026-12-01".
  std::string order_start_date, order_end_date;  // "2026-05-01"
};
BOOST_DESCRIBE_STRUCT(TicketDetailTicketDto, (),
                      (id, goods_id, place_id, channel, min_order_num, max_order_num, name, code,
                       market_price, price, max_order_advance_days, order_advance_days, order_start_date,
                       order_end_date))

// The same place as its own page tells of it.
struct TicketDetailDto {
  int id = 0;
  std::string name, image;
  int sale_num = 0;
  std::string labels;
  int is_recom = 0, is_hot = 0, popular = 0;
  float min_price = 0;
  std::string intro, open_time, use_rule, purchase_note, attractions, attractions_json, supplier;
  int comment_num = 0;
  std::vector<std::string> gallery;
  std::string detail_img;
  bool is_user_favorite = false;
  // Held by value, so copying the detail copies its tickets too. It can be empty; test it before
  // taking the first.
  std::vector<TicketDetailTicketDto> ticket;
};
BOOST_DESCRIBE_STRUCT(TicketDetailDto, (),
                      (id, name, image, sale_num, labels, is_recom, is_hot, popular, min_price, intro,
                       open_time, use_rule, purchase_note, attractions, attractions_json, supplier,
                       comment_num, gallery, detail_img, is_user_favorite, ticket))

struct TicketCommentDto {
  // Three different ids: the comment's own, the ticket's and the writer's.
  int id = 0, user_ticket_id = 0, user_id = 0;
  std::string user_name, icon_name;
  int place_id = 0;
  std::string content;
  int star = 0;
  // Kept as text, whereas MyTicketDto has an optional ServerDate under the same name.
  std::string created_at;
};
BOOST_DESCRIBE_STRUCT(TicketCommentDto, (),
                      (id, user_ticket_id, user_id, user_name, icon_name, place_id, content, star,
                       created_at))

// An order of tickets, and the answer
struct TicketOrderDto {
  // All fields are texts, the numbers too, so the caller converts them first: three tickets go in
  // as "3".
  std::string goods_id, buy_num, order_from, start_date, real_name_ids, buyer, mobile, id_card_no;
};
BOOST_DESCRIBE_STRUCT(TicketOrderDto, (),
                      (goods_id, buy_num, order_from, start_date, real_name_ids, buyer, mobile, id_card_no))

struct TicketBookDto {
  int id = 0, uid = 0;
  std::string scenic_id;
  int channel_id = 0, order_type = 0;
  std::string body;
  float total_money = 0;
  std::string order_no, pay_from, order_from;
  // A bare int here, while MyTicketInfoDto has a TicketOrderStatus; comparing the two takes a
  // cast.
  int order_status = 0;
  std::string order_remark;
  int sale_id = 0;
  std::string updated_at, created_at;
};
BOOST_DESCRIBE_STRUCT(TicketBookDto, (),
                      (id, uid, scenic_id, channel_id, order_type, body, total_money, order_no, pay_from,
                       order_from, order_status, order_remark, sale_id, updated_at, created_at))

// A traveller whose papers the user has entered.
struct RealNameDto {
  int id = 0;
  std::string name;
  int cert_type = 0;
  std::string cert_no;

  // Masks a copy at each call; cert_no itself stays whole in the record.
  std::string CertNoByStar() const { return GetStarNo(cert_no); }
  // Static, so that a number without a RealNameDto can be masked as well. Of 18 characters 4 + 4
  // are kept and the 10 between become stars; a number of fewer than 9 comes back as it is.
  static std::string GetStarNo(const std::string& no);  // "3502**********1234"
};
BOOST_DESCRIBE_STRUCT(RealNameDto, (), (id, name, cert_type, cert_no))

// A ticket of the user in a list.
struct MyTicketDto {
  int id = 0;
  std::string name, place_name, title, intro, desc, code, image;
  TicketFromType from_type{};
  std::string buyer, mobile, order_no;
  float order_money = 0;
  int qty = 0, refund_qty = 0;
  // Either end can be absent, so test each before showing a span.
  std::optional<ServerDate> start_time, end_time;
  // Starts at 0, which is UnBook and not the first enumerator, LoseEfficacy.
  TicketStatus status{};
  std::optional<ServerDate> created_at, updated_at;
};
BOOST_DESCRIBE_STRUCT(MyTicketDto, (),
                      (id, name, place_name, title, intro, desc, code, image, from_type, buyer, mobile,
                       order_no, order_money, qty, refund_qty, start_time, end_time, status, created_at,
                       updated_at))

// What it is for one of the visitors.
struct MyTicketInfoItem {
  int id = 0;
  std::string sn, item_code, guest_name, id_card_no;
  // A bare number that isn't typed as one of the enums above; its wording comes along in
  // status_text, so no Descriptions table is needed.
  int status = 0;
  std::string status_text;
  int qty = 0, used_qty = 0, refunded_qty = 0;
  std::string verify_code;
  // Each visitor's item has its own dates beside those of the ticket that holds it.
  std::optional<ServerDate> start_time, end_time;
  float lost_amount = 0;
};
BOOST_DESCRIBE_STRUCT(MyTicketInfoItem, (),
                      (id, sn, item_code, guest_name, id_card_no, status, status_text, qty, used_qty,
                       refunded_qty, verify_code, start_time, end_time, lost_amount))

struct MyTicketInfoDto {
  int id = 0, uid = 0, scenic_id = 0, place_id = 0, ticket_order_id = 0;
  std::string name, title, intro, desc, code, image;
  TicketFromType from_type{};
  std::string buyer, mobile, id_card_no;
  float order_money = 0;
  int qty = 0, refund_qty = 0;
  std::optional<ServerDate> start_time, end_time;
  TicketStatus status{};
  // Not to be mixed up with status: the number 1 means Booked there and Paied here.
  TicketOrderStatus order_status{};
  bool is_can_cancel = false;
  std::optional<ServerDate> created_at, updated_at;
  // One ticket can hold several items, each with its own counts and verify_code, so the state of
  // one doesn't speak for the rest.
  std::vector<MyTicketInfoItem> items;
  // An int, although is_can_cancel is a bool.
  int is_can_writeoff = 0;
  SharedPlace place_info;
};
BOOST_DESCRIBE_STRUCT(MyTicketInfoDto, (),
                      (id, uid, scenic_id, place_id, ticket_order_id, name, title, intro, desc, code, image,
                       from_type, buyer, mobile, id_card_no, order_money, qty, refund_qty, start_time,
                       end_time, status, order_status, is_can_cancel, created_at, updated_at, items,
                       is_can_writeoff, place_info))

}  // namespace citywalk
