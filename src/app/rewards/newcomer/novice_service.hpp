#pragma once
#include <memory>

#include "framework/kernel/service_manager.hpp"
#include "records/awards.hpp"

namespace citywalk {

struct NoviceAwardsList {
  int id = 0, type = 0;
  std::string name, image;
};
BOOST_DESCRIBE_STRUCT(NoviceAwardsList, (), (id, type, name, image))

// One benefit for newcomers.
struct NoviceChild {
  int id = 0;
  int activity_type = 0;  // how it's earned; 3: a pack of coupons
  std::string name, interpret;
  std::optional<ServerDate> end_time;
  int received = 0, is_expired = 0;  // 1: yes
  int share_num = 0;                 // how often to share for it
  std::vector<NoviceAwardsList> awards_list;
};
BOOST_DESCRIBE_STRUCT(NoviceChild, (),
                      (id, activity_type, name, interpret, end_time, received, is_expired, share_num,
                       awards_list))
using SharedBenefit = std::shared_ptr<NoviceChild>;

struct NoviceData {
  int status = 0;  // 1: offered
  std::string entry_image, poster;
  std::vector<SharedBenefit> child;
};
BOOST_DESCRIBE_STRUCT(NoviceData, (), (status, entry_image, poster, child))

// What the server offers to newcomers, and the claims.
class NoviceService : public ServiceBase {
 public:
  inline static Ref<NoviceService> Instance;

  Task<std::optional<NoviceData>> GetNoviceDatas();
  Task<SharedBenefit> GetNewcomerBenefit(int activityType);  // the first of this kind
  Task<SharedBenefit> GetNewcomerBenefitCouponList() { return GetNewcomerBenefit(3); }
  Task<bool> GetNewcomerBenefitCoupon();
  Task<bool> SetSmartWizard();  // the gift for sharing
};

}  // namespace citywalk
