#include "app/shop/controller/self_guide_package_ctrl.hpp"
#include "app/shop/detail/package_detail_gui.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/gui_manager.hpp"
#include "start_fixture.hpp"

namespace citywalk {
namespace {

class ShopPagesTest : public StartTest {
 protected:
  ShopPagesTest() {
    ServePictures();
    Enter();
    RunFor(5);
  }
  static void Post(const char* name, const Args& args) { Core::Instance->PostNotification(name, args); }
};

// The server tells of no package today. Once it does, its page has to be whole.
TEST_F(ShopPagesTest, APackageShowsAllThatIsKnownOfIt) {
  GuiManager::Instance->Open<PackageDetailGui>({101});
  RunFor(2);
  EXPECT_TRUE(sight::FindText("这段行程的介绍正在准备"));
  EXPECT_TRUE(sight::FindText("已售罄"));

  auto& ctrl = *SelfGuidePackageCtrl::Instance;
  auto info = std::make_shared<PackageTourInfoDto>(PackageTourInfoDto{
      .id = 101,
      .talent_id = 1,
      .name = "水巷慢行·语音导览",
      .price = 29,
      .min_price = 29.5,
      .formula = "一条水巷，五座桥，走到日落",
      .supplier_name = "枕溪船队",
      .market_price = "39",
      .intro = "从南门牌坊出发，沿南市河过五座桥，到渡口看澄江日落。",
      .tag = {"语音讲解", "2 小时"},
      .sale_num = 12860,
      .is_user_favorite = true,
      .comment_count = 1,
      .use_rule = "出示兑换码即可使用，当日有效。",
      .is_sale = true,
      .notice = "place/tea.png",
      .outline_image = {"place/ferry.png"},
      .gallery = {"place/bridge.png", "place/ferry.png"},
      .travel_package_image = {"place/gate.png"},
      .stock = 5,
      .child_package =
          std::vector<ChildPackage>{{.id = 1011, .goods_id = 101, .name = "一人慢行", .price = 29},
                                    {.id = 1012, .goods_id = 102, .name = "两人同行", .price = 52}}});
  ctrl.PackageInfo = info;
  ctrl.SelectMiddlePackageId = 1011;
  Post(NotificationName::Package_RefreshInfo, {info});
  Post(NotificationName::Package_RefreshInfoDelay, {info});
  auto guide = std::make_shared<MasterInfo>(MasterInfo{.name = "船娘阿沅", .second_image = "story/yuan.png"});
  Post(NotificationName::Package_RefreshMasterInfo, {guide});
  RunFor(2);
  EXPECT_FALSE(sight::FindText("已售罄"));
  EXPECT_TRUE(sight::FindText("评价(1)"));
  EXPECT_TRUE(sight::FindText("从南门牌坊出发"));

  Click("Titles/Line");
  RunFor(2);
  EXPECT_TRUE(sight::FindText("两人同行"));
  Click("Titles/Comment");
  RunFor(3);
  EXPECT_TRUE(sight::FindText("讲解很细"));
}

}  // namespace
}  // namespace citywalk
