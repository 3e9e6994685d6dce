#include "app/common/common_ctrl.hpp"

#include "../framework/kernel_fixture.hpp"
#include "app/town/area/lbs_service.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/settings/setting_service.hpp"
#include "net/rest_service.hpp"

namespace citywalk {
namespace {

// Stands for the controllers that a payment is told to.
class PurchaseListener : public ControllerBase {
 public:
  AnyValue ExecuteCommand(const std::string& command, const Args&) override {
    heard += command + " ";
    return {};
  }
  inline static std::string heard;
};
HOST_COMPONENT(PurchaseListener);

class CommonCtrlTest : public KernelTest, public Object {
 public:
  CommonCtrlTest() {
    StartKernel<PersistenceService, SettingService, RestService, LBSService>().AddController<CommonCtrl>(
        CtrlName::CommonCtrl);
  }
  void Send(const char* command, const Args& args) {
    Core::Instance->SendCommand(CtrlName::CommonCtrl, command, args);
  }
  void list(const Args& args) {
    names.clear();
    if (auto areas = args.Get<ScenicList>(1))
      for (auto& area : *areas) names.push_back(area->name);
  }
  std::vector<std::string> names;
};

TEST_F(CommonCtrlTest, APurchaseIsToldToThePagesThatAreThere) {
  Send(CmdName::RefreshPayRusult, {PayType::ExplainPackage});  // none is there yet
  Core::Instance->AddController<PurchaseListener>(CtrlName::MineCtrl);
  Core::Instance->AddController<PurchaseListener>(CtrlName::AwardCtrl);
  Send(CmdName::RefreshPayRusult, {PayType::MemberPackage});
  EXPECT_EQ(std::exchange(PurchaseListener::heard, ""), "UpdateOrderSum ");
  Send(CmdName::RefreshPayRusult, {PayType::ExplainPackage});
  EXPECT_EQ(std::exchange(PurchaseListener::heard, ""), "Award_Refresh UpdateOrderSum ");
}

TEST_F(CommonCtrlTest, WithoutAListFromTheServerAllStandsAlone) {
  Core::Instance->AddObserver(NotificationName::UpdateScenicsesList, {this, &CommonCtrlTest::list});
  Send(CmdName::UpdateScenicsesList, {UpdateScenicsesEvent{"310100", true}});
  RunFor(0.5);
  EXPECT_GT(names.size(), 1u);
  EXPECT_EQ(names.at(0), "全部");
  Server->Faults.Order("* refuse");
  Send(CmdName::UpdateScenicsesList, {UpdateScenicsesEvent{"990200", true}});
  RunFor(0.5);
  EXPECT_EQ(names, std::vector<std::string>{"全部"});
}

}  // namespace
}  // namespace citywalk
