#include "host/journey/common_time.hpp"

#include <gtest/gtest.h>

#include "../folder.hpp"

namespace citywalk {
namespace {

TEST(CommonTimeTest, WhoeverIsAheadWaitsForThoseWhoPlay) {
  TestFolder folder;
  CommonTime one(folder / "time", 1);
  EXPECT_FALSE(one.Ahead(100)) << "nobody else is there";
  one.Expect(2);
  EXPECT_TRUE(one.Ahead(100)) << "the other one is about to start";
  {
    CommonTime other(folder / "time", 2);
    EXPECT_FALSE(other.Ahead(99.9));
    EXPECT_FALSE(one.Ahead(100));
    EXPECT_TRUE(one.Ahead(101));
    EXPECT_FALSE(other.Ahead(100.5));
  }
  EXPECT_FALSE(one.Ahead(200)) << "the other one has ended";
}

}  // namespace
}  // namespace citywalk
