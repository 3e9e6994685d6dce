#include "app/shop/service/order_service.hpp"

#include "net/rest_service.hpp"

namespace citywalk {
HOST_COMPONENT(OrderService);

Task<std::optional<GuideOrderSumDto>> OrderService::GetOrderSum() {
  return RestService::Instance->Value<std::optional<GuideOrderSumDto>>("/order/order-sum");
}

}  // namespace citywalk
