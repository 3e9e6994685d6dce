#include "app/shell/start.hpp"
#include "../backend/fixture.hpp"
#include "app/shell/version_service.hpp"
#include "framework/core.hpp"
#include "framework/gui_manager.hpp"
#include "host/sight.hpp"

namespace citywalk {
namespace {

// The real start, with a version record of the test's own.
class StartTest : public BackendTest {
 protected:
  void StartWith(std::map<std::string, std::string> changes) {
    auto data = Folder / "data";
    std::filesystem::copy("backend/data", data, std::filesystem::copy_options::recursive);
    std::string record = ReadFile(data / "index/version.json");
    for (auto& [field, value] : changes) {
      size_t at = record.find("\"" + field + "\":");
      record.replace(at, record.find('\n', at) - at, "\"" + field + "\": " + value + ",");
    }
    WriteFile(data / "index/version.json", record);
    Start(data);
    Stage.AssetsFolder = PACKED_FILES "/app";
    Stage.DataFolder = Folder / "phone";
    Stage.Clock.SetDate(std::chrono::sys_days(std::chrono::year(2026) / 5 / 1));
    StartApp(Server->Url());
    RunFor(5);
  }
  ~StartTest() override { Core::Start = {}; }
  bool Opened() { return GuiManager::Instance->GetGuiOpen("LoginGui"); }
};

TEST_F(StartTest, GoesOnAfterTheLogosTwoSeconds) {
  StartWith({});
  EXPECT_TRUE(Opened());
}

TEST_F(StartTest, AStoppedServiceLeavesItsNoticeOnly) {
  StartWith({{"stop_taking", "1"}});
  EXPECT_FALSE(Opened());
  EXPECT_TRUE(sight::FindText("停服通知"));
  EXPECT_TRUE(sight::FindText("系统正在维护升级"));
}

TEST_F(StartTest, AnOldAppMustBeRenewed) {
  StartWith({{"version", "\"2.0\""}, {"is_update", "true"}});
  EXPECT_FALSE(Opened());
  EXPECT_TRUE(sight::FindText("有新版本需要更新"));
}

TEST_F(HostTest, VersionsAreComparedByTheirCommonParts) {
  for (auto [version, enough] :
       {std::pair("1.0.0", true), {"1.0", true}, {"0.9.9", true}, {"1.0.1", false}, {"1.10", false}})
    EXPECT_EQ(VersionService::CompareVersion(version), enough) << version;
}

}  // namespace
}  // namespace citywalk
