#include "app/account/user_info_service.hpp"
#include "app/account/user_service.hpp"
#include "app/common/test_manager.hpp"
#include "app/rewards/coins/activity_manager.hpp"
#include "framework/device/purchase_manager.hpp"
#include "host/device/device.hpp"
#include "start_fixture.hpp"

namespace citywalk {
namespace {

class DevicesTest : public StartTest {};

TEST_F(DevicesTest, APaymentEndsAsThePhonesOwnerDecides) {
  StartUp();
  PurchaseManager& payments = PurchaseManager::Instance();
  int paid = 0;
  payments.paySuccess.Add(&payments, [&] { ++paid; });
  struct Case {
    Outcome Answer;
    const char* Toast;
  };
  for (auto [answer, toast] :
       {Case{Outcome::Success, nullptr}, {Outcome::Cancel, "支付取消"}, {Outcome::Fail, "支付错误"}}) {
    Stage.Device.Answers.Payment = answer;
    payments.WeChatPay({.PrepayId = "order"});
    RunFor(0.5);
    EXPECT_EQ(bool(sight::FindText("支付")), toast != nullptr);
    if (toast) EXPECT_TRUE(sight::FindText(toast));
    RunFor(3);
  }
  EXPECT_EQ(paid, 1);
}

TEST_F(DevicesTest, OnlyListedUsersAreDevelopers) {
  StartUp(R"({"developer":"alice,bob"})");
  for (auto [name, known] : {std::pair("bob", true), {"bo", false}, {"", false}, {"alice,bob", false}}) {
    UserService::Instance->UserName = name;
    TestManager::Instance().UpdateLocationBtn();
    RunFor(0.5);
    EXPECT_EQ(TestManager::Instance().locationBtn, known) << name;
    EXPECT_EQ(TestManager::Instance().stateServer, known ? 1 : 2) << name;
  }
}

TEST_F(DevicesTest, GiftsWaitForAUserWithoutAPicture) {
  StartUp();
  ActivityManager& gifts = ActivityManager::Instance();
  EXPECT_FALSE(gifts.IsUserInfoSetting());  // a visitor
  UserService::Instance->Token = "someone";
  EXPECT_TRUE(gifts.IsUserInfoSetting());
  UserInfoService::Instance->mUserInfo =
      std::make_shared<UserDataDto>(UserDataDto{.headimg = "head/avatar_1.png"});
  EXPECT_FALSE(gifts.IsUserInfoSetting());
}

}  // namespace
}  // namespace citywalk
