#pragma once
#include "app/shop/records/cart_lines.hpp"
#include "app/shop/records/order_dto.hpp"
#include "framework/kernel/service_manager.hpp"
#include "net/ask_list.hpp"

namespace citywalk {

// The user's orders. None means that it failed: the visitor has been told.
class OrderService : public ServiceBase {
 public:
  inline static Ref<OrderService> Instance;
  enum class OrderGoodsType { Entity, Virtual, Package, Ticket, Food };

  Task<SharedList<OrderDto>> GetOrders(OrderType type, int limit, int page);
  Task<std::optional<GuideOrderSumDto>> GetOrderSum();
  Task<std::shared_ptr<OrderDetailDto>> GetOrderDetail(std::string orderNo);
  Task<bool> GetOrderCancel(std::string orderNo);
  Task<std::optional<std::string>> PlaceOrder(OrderFrom orderFrom,
                                              std::vector<ShoopingCart> shoppingCarts);  // the order's number
  // None when the answer got lost: the review may be stored all the same.
  Task<RestService::Result<JsonValue>> SaveComment(int orderId, int goodId, int star, std::string content);

  // Refunds
  Task<SharedList<ApplyRefundDto>> Refundable(std::string orderNo);  // what can be given back
  Task<std::shared_ptr<OrderRefundDto>> GetRefundInfo(int refundOrderId, int goodId);
};

}  // namespace citywalk
