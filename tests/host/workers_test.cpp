#include "host/tasks/workers.hpp"

#include "fixture.hpp"

namespace citywalk {
namespace {

class WorkersTest : public HostTest {
 protected:
  WorkersTest() { Stage.Arrivals.StandStill = true; }

  Task<> Add(Scope& scope, int number, int milliseconds) {
    auto work = [number, milliseconds] {
      std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds));
      if (number < 0) throw std::runtime_error("below zero");
      return std::to_string(number);
    };
    try {
      Results.push_back(co_await Stage.Workers.Run(work));
    } catch (const std::runtime_error& error) {
      Results.push_back(error.what());
    }
  }

  Scope Owner;
  std::vector<std::string> Results;
};

TEST_F(WorkersTest, ResultsComeInTheOrderOfTheStartAndErrorsToTheWaiter) {
  Add(Owner, 1, 20);
  Add(Owner, -1, 0);
  Add(Owner, 3, 0);
  EXPECT_TRUE(Results.empty());
  Frames();
  EXPECT_THAT(Results, testing::ElementsAre("1", "below zero", "3"));
}

// Else a journey's pictures would differ from run to run.
TEST_F(WorkersTest, AFrameDoesNotDependOnHowQuickTheWorkersAre) {
  Stage.Workers.Poll();
  Add(Owner, 1, 0);  // by an answer that came in the same frame
  std::this_thread::sleep_for(std::chrono::milliseconds(20));
  Stage.Workers.Deliver();
  EXPECT_TRUE(Results.empty());
  Frames();
  EXPECT_THAT(Results, testing::ElementsAre("1"));
}

TEST_F(WorkersTest, NobodyIsToldAfterTheOwnersEnd) {
  Add(Owner, 1, 5);
  Owner.End();
  Frames(2);
  EXPECT_TRUE(Results.empty());
  Add(Owner, 2, 5);  // still at work when the host ends
}

}  // namespace
}  // namespace citywalk
