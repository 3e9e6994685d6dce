#include "framework/feedback/check_network.hpp"

#include "app/common/common_ctrl.hpp"
#include "assets/resource_service.hpp"
#include "framework/kernel/account.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/kernel/event_records.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/gui_manager.hpp"
#include "host/stage/node_ref.hpp"
#include "kernel_fixture.hpp"

namespace citywalk {
namespace {

class CheckNetworkTest : public KernelTest, public Object {
 public:
  CheckNetworkTest() {
    Core& core = StartKernel<ResourceService>();
    core.AddController<CommonCtrl>(CtrlName::CommonCtrl);
    core.AddObserver(NotificationName::CheckNet, {this, &CheckNetworkTest::hear});
    GuiManager::Instance->CreateUINode("Feedback", core.node());
    account().IsClient = account().IsReClient = [this] { return probe(); };
    Frames(2);
  }
  ~CheckNetworkTest() override {
    account() = {};
    Core::ReNetTip = true;
  }
  Task<bool> probe() {
    ++Probes;
    co_return Reachable;
  }
  void hear(const Args& args) { Heard += args.Get<CheckNetworkEvent>(0).IsOK ? "ok " : "dead "; }
  // What the app was told meanwhile.
  std::string After(double seconds) {
    RunFor(seconds);
    return std::exchange(Heard, "");
  }
  Node& Dialog() { return CheckNetwork::Instance->NetErrorGui->node(); }
  void Retry() {
    Node& button = *(*Dialog().Get<NodeRef>())["OkBtn"];
    EventTriggerListener::Get(button).OnClick(&button);
  }
  bool Reachable = true;
  int Probes = 0;
  std::string Heard;
};

TEST_F(CheckNetworkTest, TellsTheAppAndAsksTheVisitorWhenTheLineIsDead) {
  Core::ReNetTip = false;
  CheckNetwork::Instance->Check();
  EXPECT_EQ(After(1), "ok ");
  EXPECT_FALSE(Dialog().ActiveSelf());

  Reachable = false;
  CheckNetwork::Instance->Check();
  EXPECT_EQ(After(1), "dead ");
  EXPECT_TRUE(Dialog().ActiveSelf());
  Retry();
  EXPECT_FALSE(Dialog().ActiveSelf());
  EXPECT_EQ(After(1), "dead ");
  EXPECT_TRUE(Dialog().ActiveSelf());
  Reachable = true;
  Retry();
  EXPECT_EQ(After(1), "ok ");
  EXPECT_FALSE(Dialog().ActiveSelf());
}

TEST_F(CheckNetworkTest, WhileRequestsRepeatThemselvesTheyAreTheProbe) {
  Core::Instance->wNetTip = true;
  CheckNetwork::Instance->ReCheck();
  EXPECT_EQ(After(1), "");
  EXPECT_EQ(Probes, 0);
  EXPECT_FALSE(Core::Instance->wNetTip);
}

}  // namespace
}  // namespace citywalk
