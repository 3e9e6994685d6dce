#include "app/shop/service/pay_service.hpp"

namespace citywalk {
HOST_COMPONENT(PayService);
}  // namespace citywalk
