#pragma once
#include <memory>

#include "framework/utils/enum_extension.hpp"
#include "records/awards.hpp"

namespace citywalk {

enum class OrderStatus { Fail = -1, UnPay, Paid, Refunding, Refunded, Close, OverTime };
constexpr auto Descriptions(OrderStatus) {
  using enum OrderStatus;
  return EnumTexts<OrderStatus>({{Fail, "付款失败"},
                                 {UnPay, "待付款"},
                                 {Paid, "已付款"},
                                 {Refunding, "退款中"},
                                 {Refunded, "已退款"},
                                 {Close, "已关闭"},
                                 {OverTime, "已超时"}});
}

enum class OrderType { All, ReadyToPay, Paid, RefundedOrAfterSale, NonRate };  // of a list of orders
enum class OrderFrom { WeChat, Android, IOS };
enum class OrderCommentStatus { NotCan, Can, Commented };
enum class OrderPayFrom { Alipay = 1, Wechat, Ios };

// One kind of goods in an order.
struct OrderGood {
  int order_id = 0, goods_id = 0, goods_num = 0;
  std::string goods_name, goods_img;
  float goods_price = 0;  // yuan
};
BOOST_DESCRIBE_STRUCT(OrderGood, (), (order_id, goods_id, goods_num, goods_name, goods_img, goods_price))

struct OrderDto {
  int id = 0;
  std::string name, order_no;
  float total_money = 0;
  OrderStatus order_status{};
  OrderCommentStatus comment_status{};
  std::optional<ServerDate> created_at;
  std::vector<OrderGood> details;
};
BOOST_DESCRIBE_STRUCT(OrderDto, (),
                      (id, name, order_no, total_money, order_status, comment_status, created_at, details))
using SharedOrder = std::shared_ptr<OrderDto>;

// The order by itself

struct GuideOrderDetailParams {
  int big_id = 0, goods_id = 0, place_id = 0;
};
BOOST_DESCRIBE_STRUCT(GuideOrderDetailParams, (), (big_id, goods_id, place_id))

struct GuideOrderDetail {
  int goods_id = 0, goods_type = 0, goods_num = 0;
  std::string goods_price, goods_name, goods_img;
  int refund_status = 0, order_id = 0;
  GuideOrderDetailParams json;
};
BOOST_DESCRIBE_STRUCT(GuideOrderDetail, (),
                      (goods_id, goods_type, goods_num, goods_price, goods_name, goods_img, refund_status,
                       order_id, json))

// A code with which somebody gets what was ordered.
struct Exchange {
  int id = 0, goods_id = 0, type = 0, buy_id = 0, use_id = 0, object_id = 0;
  std::string exchange_code;
  int is_use = 0;
  std::string use_time, refund_reason, refund_remark;
};
BOOST_DESCRIBE_STRUCT(Exchange, (),
                      (id, goods_id, type, buy_id, use_id, object_id, exchange_code, is_use, use_time,
                       refund_reason, refund_remark))

struct OrderDetailDto {
  int id = 0;
  float total_money = 0;
  std::string order_no;
  OrderStatus order_status{};
  OrderCommentStatus comment_status{};
  int is_refund = 0;
  std::string created_at, pay_time;
  std::vector<GuideOrderDetail> details;
  bool is_old = false;
  std::vector<Exchange> exchange;
};
BOOST_DESCRIBE_STRUCT(OrderDetailDto, (),
                      (id, total_money, order_no, order_status, comment_status, is_refund, created_at,
                       pay_time, details, is_old, exchange))

// How many orders wait for what, and how many favourites there are.
struct GuideOrderSumDto {
  int unpay = 0, complete = 0, comment = 0, refund = 0;
  int wait_use = 0;
  int user_favorite_count = 0;
};
BOOST_DESCRIBE_STRUCT(GuideOrderSumDto, (), (unpay, complete, comment, refund, wait_use, user_favorite_count))

// Answers to an order

struct PlaceOrderDto {
  std::string order_no;
};
BOOST_DESCRIBE_STRUCT(PlaceOrderDto, (), (order_no))

struct MiddlePackageOrder {
  int id = 0;
  std::string order_no, body;
  OrderType order_type{};
  OrderStatus order_status{};
  float total_money = 0;
  OrderFrom order_from{};
  std::optional<ServerDate> pay_time, created_at;
};
BOOST_DESCRIBE_STRUCT(MiddlePackageOrder, (),
                      (id, order_no, body, order_type, order_status, total_money, order_from, pay_time,
                       created_at))

// Refunds

struct ApplyRefundDto {
  int order_id = 0, goods_id = 0, goods_type = 0;
  std::string goods_price, goods_name, goods_img;
  int goods_num = 0;
};
BOOST_DESCRIBE_STRUCT(ApplyRefundDto, (),
                      (order_id, goods_id, goods_type, goods_price, goods_name, goods_img, goods_num))

struct OrderRefundDto {
  int id = 0;
  std::string refund_no, body, refund_money, refund_id;
  int refund_status = 0;  // 0 until it is decided
  OrderPayFrom pay_from{};
  int refund_reason = 0;
  std::optional<ServerDate> created_at, updated_at;
};
BOOST_DESCRIBE_STRUCT(OrderRefundDto, (),
                      (id, refund_no, body, refund_money, refund_id, refund_status, pay_from, refund_reason,
                       created_at, updated_at))

}  // namespace citywalk
