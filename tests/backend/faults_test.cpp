#include "backend/faults.hpp"

#include <gmock/gmock.h>

namespace citywalk::backend {
namespace {

TEST(FaultsTest, TheLatestOrderThatFitsCounts) {
  Faults faults;
  for (auto* order : {"* error", "/sms/login refuse", "/sms drop 2", "/api/user cut", "socket junk"})
    faults.Order(order);
  using Kind = Fault::Kind;
  const std::pair<const char*, Kind> meetings[] = {
      {"/sms/login", Kind::Drop},  {"/api/sms/login", Kind::Drop}, {"/sms/login", Kind::Refuse},
      {"/sms/other", Kind::Error}, {"/api/user/info", Kind::Cut},  {"/user/info", Kind::Error},
      {"socket", Kind::Junk},
  };
  for (auto& [path, kind] : meetings) EXPECT_EQ(faults.Take(path)->What, kind) << path;
  faults.Order("clear");
  EXPECT_FALSE(faults.Take("/sms/login"));
}

TEST(FaultsTest, OnlyAClientTakesAway) {
  Faults faults;
  faults.Order("/index away 1");
  faults.Order("/index/version slow 2");
  EXPECT_FALSE(faults.TakeAway("/index/version"));
  EXPECT_TRUE(faults.TakeAway("/index/scenics"));
  EXPECT_FALSE(faults.TakeAway("/index/scenics"));
}

TEST(FaultsTest, OrdersGoOverToAnotherProcess) {
  std::vector<std::string> orders = {
      "/a slow 2.5 3", "socket slow 1", "* drop", "/b refuse 2", R"(/c set {"stop_taking":1} 1)", "* wild 7"};
  Faults faults;
  for (auto& order : orders) faults.Order(order);
  EXPECT_EQ(faults.Orders(), orders);
}

TEST(FaultsTest, RefusesWhatItCantRead) {
  for (auto* order : {"", "/a", "/a angry", "/a slow", "/a slow x", "/a set", "/a set 1", "/a drop 0",
                      "/a drop 1.5", "/a drop 1 2"})
    EXPECT_THROW(Faults().Order(order), std::invalid_argument) << order;
}

}  // namespace
}  // namespace citywalk::backend
