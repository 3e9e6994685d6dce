#pragma once
#include "framework/kernel/service_manager.hpp"

namespace citywalk {

// Payments. None is started yet: orders stay unpaid.
class PayService : public ServiceBase {
 public:
  inline static Ref<PayService> Instance;
};

}  // namespace citywalk
