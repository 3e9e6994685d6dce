#pragma once
#include "framework/base_manager.hpp"

namespace citywalk {

// Hears from the phone how a payment ended.
class PurchaseManager : public BaseManager<PurchaseManager> {
 public:
  Event<> paySuccess;
  void OnCreate() override;
};

}  // namespace citywalk
