/*
 * Turns the shop's order calls into REST requests and their answers into records. Lists go through
 * AskList, single records through Value, and what the user sends goes through HttpPost with a
 * message of its own for failures. Two small helpers build the options: one carries the order
 * number, the other marks a request for the old interface. Which calls use the old one differs
 * from method to method, so it has to be settled for each new call.
 */
#include "app/shop/service/order_service.hpp"

namespace citywalk {
HOST_COMPONENT(OrderService);

namespace {

// Both carry their lines as a JSON text.
struct OrderBody {
  // A JSON text inside a JSON text: the lines are serialised first and then go into the body as
  // one string.
  std::string shopping_cart;
  OrderFrom order_from{};
};
BOOST_DESCRIBE_STRUCT(OrderBody, (), (shopping_cart, order_from))

struct CommentBody {
  int order_id = 0;
  std::string comments;
};
BOOST_DESCRIBE_STRUCT(CommentBody, (), (order_id, comments))

// What was sent may have been stored although the answer got lost.
constexpr auto kUnsure = "没有收到答复，请先看看【我的订单】";

RestOptions By(std::string orderNo) { return {.Parameters = {{"order_no", std::move(orderNo)}}}; }
// Takes the options by value and changes New alone, so the parameters from By() or a Failed text
// survive.
RestOptions OldApi(RestOptions options = {}) {
  options.New = false;
  return options;
}

}  // namespace

Task<SharedList<OrderDto>> OrderService::GetOrders(OrderType type, int limit, int page) {
  // The type travels as its number, so the values of OrderType are part of the request.
  return AskList<OrderDto>(
      fmt::format("/order/my-orders?type={}&limit={}&page={}", static_cast<int>(type), limit, page),
      OldApi());
}

Task<std::optional<GuideOrderSumDto>> OrderService::GetOrderSum() {
  return Rest().Value<std::optional<GuideOrderSumDto>>("/order/order-sum");
}

Task<std::shared_ptr<OrderDetailDto>> OrderService::GetOrderDetail(std::string orderNo) {
  return Rest().Value<std::shared_ptr<OrderDetailDto>>("/order/order-detail", OldApi(By(orderNo)));
}

Task<bool> OrderService::GetOrderCancel(std::string orderNo) {
  RestOptions options = OldApi(By(orderNo));
  // Value serves the reading calls too; this marks the request as one that alters something.
  options.Changes = true;
  co_return (co_await Rest().Value<BoolDto>("/order/order-cancel", options)).result;
}

Task<std::optional<std::string>> OrderService::PlaceOrder(OrderFrom orderFrom,
                                                          std::vector<ShoopingCart> shoppingCarts) {
  auto answer = co_await Rest().HttpPost<PlaceOrderDto>(
      "/order/place-order", ToJson(OrderBody{ToJson(shoppingCarts), orderFrom}), {.Failed = kUnsure});
  // Three things must hold: an answer came, its status is true and it has data. Otherwise the
  // caller gets nullopt and no order number.
  if (!answer || !answer->status || !answer->data) co_return std::nullopt;
  co_return answer->data->order_no;
}

Task<RestService::Result<JsonValue>> OrderService::SaveComment(int orderId, int goodId, int star,
                                                               std::string content) {
  // A single comment still travels as a list, here with one element.
  std::vector<TourCommentData> comments = {{goodId, star, std::move(content)}};
  return Rest().HttpPost<JsonValue>("/goods/comment-save", ToJson(CommentBody{orderId, ToJson(comments)}),
                                    OldApi({.Failed = kUnsure}));
}

Task<SharedList<ApplyRefundDto>> OrderService::Refundable(std::string orderNo) {
  // Passes By() alone, so this request keeps the default for New, unlike GetRefundInfo.
  return AskList<ApplyRefundDto>("/order/refundable-detail", By(orderNo));
}

Task<std::shared_ptr<OrderRefundDto>> OrderService::GetRefundInfo(int refundOrderId, int goodId) {
  // A refund is found by order and goods together, so both ids go into the query.
  return Rest().Value<std::shared_ptr<OrderRefundDto>>(
      fmt::format("/order/refund-info?order_id={}&goods_id={}", refundOrderId, goodId), OldApi());
}

}  // namespace citywalk
