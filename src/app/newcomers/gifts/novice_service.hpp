#pragma once
#include "app/newcomers/gifts/novice_data.hpp"
#include "framework/kernel/service_manager.hpp"

namespace citywalk {

// What newcomers get.
class NoviceService : public ServiceBase {
 public:
  inline static Ref<NoviceService> Instance;
  static constexpr int kCoupons = 3;  // the activity type of the coupon pack

  Task<std::optional<NoviceData>> GetNoviceDatas();
  Task<SharedBenefit> GetNewcomerBenefit(int activityType);
  Task<SharedBenefit> GetNewcomerBenefitCouponList() { return GetNewcomerBenefit(kCoupons); }
  Task<bool> GetNewcomerBenefitCoupon() { return claim("/activity/novice-get-coupons"); }
  Task<bool> SetSmartWizard() { return claim("/activity/novice-smart-wizard"); }  // the gift for sharing

  // Whoever just logged in and turned the benefits down is shown how packages work.
  static void OpenPackageGuide();

 private:
  Task<bool> claim(const char* path);
};

}  // namespace citywalk
