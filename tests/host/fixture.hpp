#pragma once
#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include "host/base/log.hpp"
#include "host/host.hpp"
#include "host/input/input.hpp"

namespace citywalk {

// A host of its own for each test, stepped by hand.
class HostTest : public testing::Test {
 protected:
  // The stage empties before the test's own members go, which its nodes may still tell something.
  void TearDown() override {
    while (!Stage.Root.Children().empty()) Stage.Root.Children().back()->DestroyNow();  // as the app ends
  }
  void Frames(int count = 1) {
    for (int i = 0; i < count; ++i) Stage.Frame(1 / 60.0);
  }
  void RunFor(double seconds) { Frames(static_cast<int>(std::round(seconds * 60))); }

  void Touch(glm::vec2 at) {
    Stage.Input.Press(0, at);
    Frames(2);
    Stage.Input.Release(0, at);
    Frames();
  }

  Host Stage;
};

}  // namespace citywalk
