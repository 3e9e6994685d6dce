#include "host/device/device.hpp"

#include "../folder.hpp"
#include "fixture.hpp"
#include "host/base/files.hpp"
#include "host/data/json.hpp"

namespace citywalk {
namespace {

using testing::ElementsAre;

class DeviceTest : public HostTest {
 protected:
  bool Ask(Permission permission) {
    auto answer = Phone.Permissions.Ask(permission);
    Frames(2);
    EXPECT_TRUE(answer.Done());
    return Phone.Permissions.Granted(permission);
  }
  Device& Phone = Stage.Device;
};

TEST_F(DeviceTest, PermissionsAreAskedForUntilRefusedTwice) {
  auto& permissions = Phone.Permissions;
  EXPECT_FALSE(permissions.Granted(Permission::Camera));
  EXPECT_TRUE(Ask(Permission::Camera));

  permissions.Answer("location", false);
  EXPECT_FALSE(Ask(Permission::Location));
  EXPECT_TRUE(permissions.MayAsk(Permission::Location));
  EXPECT_FALSE(Ask(Permission::Location));
  EXPECT_FALSE(permissions.MayAsk(Permission::Location));
  permissions.Answer("location", true);
  EXPECT_FALSE(Ask(Permission::Location));
  permissions.OpenSettings();
  EXPECT_TRUE(permissions.Granted(Permission::Location));

  permissions.Answer("camera", false);  // taken back in the settings
  EXPECT_FALSE(permissions.Granted(Permission::Camera));
}

TEST_F(DeviceTest, FixesComeWhileSomebodyWantsThem) {
  std::vector<double> seen;
  Phone.Location.onFix.Add({&Stage, [&](const LocationSensor::Fix& fix) { seen.push_back(fix.Longitude); }});
  Phone.Location.Report(120.1, 30.2);
  EXPECT_THAT(seen, ElementsAre());
  EXPECT_FALSE(Phone.Location.Last());
  Phone.Location.Start();
  Phone.Location.Report(120.3, 30.2, 90);
  EXPECT_EQ(Phone.Location.Heading(), 90);
  Phone.Answers.LocationOn = false;
  Phone.Location.Report(120.4, 30.2);
  EXPECT_THAT(seen, ElementsAre(120.1, 120.3));
  EXPECT_EQ(Phone.Location.Last()->Longitude, 120.3);
}

TEST_F(DeviceTest, ATrackIsWalkedWithAFixASecond) {
  std::vector<double> seen, headings;
  Phone.Location.onFix.Add({&Stage, [&](const LocationSensor::Fix& fix) { seen.push_back(fix.Longitude); }});
  Phone.Location.onHeading.Add({&Stage, [&](double heading) { headings.push_back(heading); }});
  auto answers = FromJson<DeviceAnswers>(R"({"Track": [{"Longitude": 120, "Latitude": 30, "Heading": 90},
                                                       {"Longitude": 124, "Latitude": 30, "Seconds": 2}]})");
  ASSERT_TRUE(answers);
  Phone.Location.Start();
  Phone.Location.Walk(answers->Track);
  RunFor(5);
  EXPECT_THAT(seen, ElementsAre(120, 122, 124));
  EXPECT_THAT(headings, ElementsAre(90));
}

TEST_F(DeviceTest, MessagesReachTheirReceiverInTheNextFrame) {
  std::vector<std::string> got;
  Phone.Messages.Receive("AudioManager", "MobileAudioEnd", {&Stage, [&](const std::string& text) {
                                                              got.push_back(text);
                                                              if (text == "a")
                                                                Phone.Messages.Send("AudioManager",
                                                                                    "MobileAudioEnd", "c");
                                                            }});
  Phone.Messages.Send("AudioManager", "MobileAudioEnd", "a");
  Phone.Messages.Send("Nobody", "MobileAudioEnd", "b");
  EXPECT_THAT(got, ElementsAre());
  Frames();
  EXPECT_THAT(got, ElementsAre("a"));
  Frames();
  EXPECT_THAT(got, ElementsAre("a", "c"));
}

TEST_F(DeviceTest, TheGalleryKeepsEveryPicture) {
  EXPECT_FALSE(Phone.SaveToGallery("png", "ARPhoto", "ScreenShot{0}.png"));  // no place to keep it
  TestFolder folder;
  Stage.DataFolder = folder / "data";
  EXPECT_TRUE(Phone.SaveToGallery("one", "ARPhoto", "ScreenShot{0}.png"));
  EXPECT_TRUE(Phone.SaveToGallery("two", "ARPhoto", "ScreenShot{0}.png"));
  EXPECT_EQ(ReadFile(folder / "data/Gallery/ARPhoto/ScreenShot2.png"), "two");
  EXPECT_FALSE(Phone.SaveToGallery("out", "../..", "x.png"));
  Phone.Answers.GallerySaves = false;
  EXPECT_FALSE(Phone.SaveToGallery("three", "ARPhoto", "ScreenShot{0}.png"));
}

TEST_F(DeviceTest, SocialAppsAnswerAsSet) {
  auto login = Phone.SocialApps.Login(SocialApps::App::WeChat);
  Phone.Answers.Share = Outcome::Cancel;
  auto share = Phone.SocialApps.Share(SocialApps::App::QQ, "枕溪古镇");
  std::vector<SocialApps::Reply> replies;
  auto collect = [](Scope&, Task<SocialApps::Reply> task, std::vector<SocialApps::Reply>* replies) -> Task<> {
    replies->push_back(co_await task);
  };
  Scope scope;
  collect(scope, login, &replies);
  collect(scope, share, &replies);
  Frames(2);
  ASSERT_EQ(replies.size(), 2u);
  EXPECT_EQ(replies[0].OpenId, "desktop-visitor");
  EXPECT_EQ(replies[1].Result, Outcome::Cancel);
}

}  // namespace
}  // namespace citywalk
