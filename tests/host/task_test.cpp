/*
 * Checks when tasks start, wake and end, and who hears of it. A task runs at once up to its first
 * wait, and frames wake it from there, 60 to the second. It ends early with the component or scope
 * it belongs to, which releases its locals, and whoever awaits it gets a Cancelled in the next
 * frame. The coroutines write to a shared list of words, so the tests can compare the order of
 * events.
 */
#include "host/tasks/task.hpp"

#include "fixture.hpp"

namespace citywalk {
namespace {

using Words = std::vector<std::string>;

// Says when it goes, as a busy count would be lowered.
struct Leaves {
  Words& words;
  std::string word;
  ~Leaves() { words.push_back(word); }
};

class Walker : public Component {
 public:
  Task<int> Walk(Words& words, double seconds) {
    // Made before the wait, so "walk left" is written even if the task ends while waiting. On a
    // full run it follows "arrived".
    Leaves leaves{words, "walk left"};
    co_await Seconds(seconds);
    words.push_back("arrived");
    co_return 7;
  }
  Task<> Follow(Words& words, Walker& other) {
    Leaves leaves{words, "follow left"};
    // If the other walker goes, the wait throws Cancelled, so no "got" is written and the guard is
    // released on the way out.
    words.push_back(fmt::format("got {}", co_await other.Walk(words, 0.1)));
  }
  Task<> CloseSelf(Words& words) {
    Leaves leaves{words, "closed"};
    // The coroutine is running while its owner goes, so it continues up to its next wait and ends
    // there, releasing `leaves`.
    node().DestroyNow();
    words.push_back("still running");
    co_await NextFrame();
    words.push_back("never");
  }
  Routine Patrol(int& rounds) {
    for (;; ++rounds) co_await NextFrame();
  }
  Task<> Stay(int& rounds) {
    for (;; ++rounds) co_await NextFrame();
  }
};
HOST_COMPONENT(Walker);

class TaskTest : public HostTest {
 protected:
  Walker& NewWalker() { return Stage.Root.Add("Walker").Add<Walker>(); }
  Words words;
};

Task<int> Twice(int value) {
  co_await NextFrame();
  co_return value * 2;
}
Task<> Fails() {
  co_await NextFrame();
  throw std::runtime_error("no bridge here");
}
// Belongs to no component, so it can still report after the owner of the awaited task is gone.
Task<> Awaits(Words& words, Task<int> task) {
  try {
    words.push_back(fmt::format("value {}", co_await task));
  } catch (const Cancelled&) {
    words.push_back("cancelled");
  }
}

TEST_F(TaskTest, StartsAtOnceAndDeliversToEveryWaiter) {
  auto task = Twice(21);
  // The returned task is dropped, yet the coroutine runs on. Dropping the handle does not cancel
  // it.
  Awaits(words, task);
  Awaits(words, task);
  EXPECT_TRUE(words.empty());
  Frames();
  EXPECT_EQ(words, (Words{"value 42", "value 42"}));
  Awaits(words, task);  // done already: no wait
  EXPECT_EQ(words.size(), 3u);
}

TEST_F(TaskTest, HalfASecondIsThirtyFrames) {
  Walker& walker = NewWalker();
  auto task = walker.Walk(words, 0.5);
  // 0.5 * 60 = 30 frames, so rounding in the summed time must not cost or save one.
  Frames(29);
  EXPECT_TRUE(task.Running());
  Frames();
  EXPECT_TRUE(task.Done());
}

TEST_F(TaskTest, EndsWithItsComponentAndReleasesItsLocals) {
  Walker& walker = NewWalker();
  auto task = walker.Walk(words, 1);
  // Destroy takes effect in the next frame, so nothing is released yet. DestroyNow, used further
  // down, releases at once.
  walker.node().Destroy();
  EXPECT_TRUE(words.empty());
  Frames();
  EXPECT_EQ(words, Words{"walk left"});
  EXPECT_FALSE(task.Running());
  RunFor(2);
  EXPECT_EQ(words.size(), 1u);
}

TEST_F(TaskTest, WhoAwaitsACancelledTaskGoesOnInTheNextFrameWithGuardsDown) {
  Walker &first = NewWalker(), &second = NewWalker();
  first.Follow(words, second);
  Awaits(words, second.Walk(words, 1));
  second.node().DestroyNow();
  // Both walks belong to `second`, one of them started inside Follow. Their locals go at once,
  // their waiters hear of it a frame later.
  EXPECT_EQ(words, (Words{"walk left", "walk left"}));
  Frames();
  EXPECT_THAT(words, testing::UnorderedElementsAre("walk left", "walk left", "follow left", "cancelled"));
}

TEST_F(TaskTest, ATaskMayEndItsOwnOwner) {
  Ref<Walker> walker = NewWalker();
  walker->CloseSelf(words);
  EXPECT_EQ(words, (Words{"still running", "closed"}));
  // The reference turns empty when its walker is destroyed, so it can be tested afterwards.
  EXPECT_FALSE(walker);
  Frames(3);
  EXPECT_EQ(words.size(), 2u);
}

TEST_F(TaskTest, RoutinesStopWithTheNodesActivityTasksGoOn) {
  Walker& walker = NewWalker();
  int patrol = 0, stay = 0;
  walker.Patrol(patrol);
  walker.Stay(stay);
  Frames(2);
  walker.node().SetActive(false);
  Frames(2);
  // Both counted 2 while active. The Routine stays there, the Task goes on to 4.
  EXPECT_EQ(patrol, 2);
  EXPECT_EQ(stay, 4);
}

TEST_F(TaskTest, AnErrorReachesWhoAwaitsOrElseTheLog) {
  std::string caught;
  auto handler = [](std::string& to) -> Task<> {
    try {
      co_await Fails();
    } catch (const std::exception& error) {
      to = error.what();
    }
  };
  int before = ErrorsLogged();
  handler(caught);
  Frames();
  EXPECT_EQ(caught, "no bridge here");
  // An error that a waiter catches is not logged. The second call has no waiter, so it adds one
  // entry.
  EXPECT_EQ(ErrorsLogged(), before);
  Fails();
  Frames();
  EXPECT_EQ(ErrorsLogged(), before + 1);
}

TEST_F(TaskTest, AnUnansweredSourceCancelsItsWaiters) {
  {
    TaskSource<int> source;
    Awaits(words, source.Get());
  }
  // The source went out of scope without a value. Its waiter is told in this frame.
  Frames();
  EXPECT_EQ(words, Words{"cancelled"});
}

TEST_F(TaskTest, AScopeEndsItsTasksAndCanBeUsedAgain) {
  Scope opening;
  // The scope comes in as the first argument, and that ties the task to it.
  auto fill = [](Scope& scope, Words& to) -> Task<> {
    co_await NextFrame();
    to.push_back("filled");
  };
  fill(opening, words);
  opening.End();
  Frames();
  EXPECT_TRUE(words.empty());
  fill(opening, words);
  Frames();
  EXPECT_EQ(words, Words{"filled"});
}

TEST_F(TaskTest, ATaskStoppedFromAnotherInTheSameFrameNeverWakes) {
  Walker &first = NewWalker(), &second = NewWalker();
  auto close = [](Walker& who) -> Task<> {
    co_await Seconds(0.1);
    who.node().DestroyNow();
  };
  // Started first, it also wakes first, in the very frame in which both walks are due. The walk of
  // `first` must then end without "arrived".
  close(first);  // belongs to `first`, ends `first`, while ...
  first.Walk(words, 0.1);
  second.Walk(words, 0.1);
  RunFor(0.2);
  EXPECT_EQ(words, (Words{"walk left", "arrived", "walk left"}));
}

TEST_F(TaskTest, MovesWhatCannotBeCopied) {
  auto make = []() -> Task<std::unique_ptr<int>> {
    co_await NextFrame();
    co_return std::make_unique<int>(5);
  };
  // `make` is taken by value so that it lives in the coroutine's frame for as long as the wait
  // lasts.
  auto take = [](decltype(make) from, int& to) -> Task<> { to = *co_await from(); };
  int value = 0;
  take(make, value);
  Frames();
  EXPECT_EQ(value, 5);
}

}  // namespace
}  // namespace citywalk
