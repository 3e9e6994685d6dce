#pragma once
#include "framework/kernel/service_manager.hpp"

namespace citywalk {

// How many orders wait for what, and how many favourites there are.
struct GuideOrderSumDto {
  int unpay = 0, complete = 0, comment = 0, refund = 0;
  int wait_use = 0;
  int user_favorite_count = 0;
};
BOOST_DESCRIBE_STRUCT(GuideOrderSumDto, (), (unpay, complete, comment, refund, wait_use, user_favorite_count))

class OrderService : public ServiceBase {
 public:
  inline static Ref<OrderService> Instance;

  Task<std::optional<GuideOrderSumDto>> GetOrderSum();
};

}  // namespace citywalk
