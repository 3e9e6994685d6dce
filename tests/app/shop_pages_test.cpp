#include "app/shop/companies/other_package_gui.hpp"
#include "app/shop/controller/self_guide_package_ctrl.hpp"
#include "app/shop/detail/fee_breakdown_panel.hpp"
#include "app/shop/detail/package_detail_gui.hpp"
#include "app/shop/orders/package_apply_back_gui.hpp"
#include "app/shop/orders/place_order_extra_item.hpp"
#include "app/shop/owned/self_guide_entry_view.hpp"
#include "app/shop/owned/self_guide_tour_conten_item.hpp"
#include "app/shop/presents/receive_package_item.hpp"
#include "app/town/guide_ctrl.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/kernel/bus_names.hpp"
#include "framework/screens/gui_manager.hpp"
#include "host/controls/input_field.hpp"
#include "host/input/input.hpp"
#include "start_fixture.hpp"

namespace citywalk {
namespace {

class ShopPagesTest : public StartTest {
 protected:
  ShopPagesTest() {
    ServePictures();
    Enter();
    RunFor(5);
    TipManager::Instance->CloseNewPop();  // no position is needed here
  }
  void Tap(Node& button) {
    Touch(sight::CenterOf(button));
    RunFor(2);
  }
  static void Post(const char* name, const Args& args) { Core::Instance->PostNotification(name, args); }
};

// The server tells of no package today. Once it does, its page has to be whole.
TEST_F(ShopPagesTest, APackageShowsAllThatIsKnownOfIt) {
  GuiManager::Instance->Open<PackageDetailGui>({101});
  RunFor(2);
  EXPECT_TRUE(sight::FindText("这段行程暂时不能预订"));
  EXPECT_FALSE(sight::FindText("已售罄")) << "nobody knows";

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

  // The heart tells what the server has stored.
  Node& heart = *sight::Find("CollectToggle");
  for (bool stored : {false, true}) {
    Server->Faults.Order(stored ? "clear" : "/user-favorite refuse");
    Tap(heart);
    EXPECT_EQ(heart.Get<Toggle>()->IsOn(), stored);
  }

  Click("Titles/Line");
  RunFor(2);
  Tap(sight::FindText("两人同行")->node());
  EXPECT_EQ(ctrl.SelectMiddlePackageId, 1012);
  Click("Titles/Comment");
  RunFor(3);
  EXPECT_TRUE(sight::FindText("讲解很细"));
}

TEST_F(ShopPagesTest, AHeartShowsWhatIsStoredThoughTheAnswerGotLost) {
  GuiManager::Instance->Open("FoodDetailGui", {301});
  RunFor(2);
  Node& heart = *sight::Find("CollectBtn");
  for (auto& [fault, on] :
       {std::pair("/user-favorite/add drop 1", true), {"/user-favorite/del refuse 1", true}}) {
    Server->Faults.Order(fault);
    Tap(heart);
    RunFor(5);
    EXPECT_EQ(heart.Get<Toggle>()->IsOn(), on) << fault;
  }
}

TEST_F(ShopPagesTest, HowToPlayLeadsOnToTheMapUnlessItIsEnded) {
  auto& guides = *GuideCtrl::Instance;
  guides.packageItemGuideTs = nullptr;
  GuideCtrl::Show(GuideType::PlayingMethod);
  RunFor(2);
  EXPECT_TRUE(sight::FindText("先看介绍")) << "there is no package to begin with";
  Click("Method/CloseBtn");
  RunFor(1);
  Click("结束");
  RunFor(2);
  EXPECT_FALSE(guides.EnableMapGuide);
  EXPECT_TRUE(GuiManager::Instance->GetGuiOpen("NoviceExperienceGui"));
  GuiManager::Instance->Close("NoviceExperienceGui");

  GuideCtrl::Show(GuideType::PlayingMethod);
  RunFor(2);
  Click("GuideView2");
  RunFor(2);
  Click("GuideView3");
  RunFor(3);
  Click("GuideView4");
  RunFor(1);
  EXPECT_TRUE(SettingService::Instance->IsGuideComplete(GuideType::PlayingMethod));
  EXPECT_TRUE(guides.EnableMapGuide);
}

// No button leads to these today. Each shows what its record tells.
TEST_F(ShopPagesTest, PagesWithoutAWayToThemAreWhole) {
  const std::string paid = "880000111755100407";
  auto company = std::make_shared<OtherPackageDto>(OtherPackageDto{.type = PackageType::Company,
                                                                   .image = "place/bridge.png",
                                                                   .market_price = "88",
                                                                   .desc = "place/ferry.png"});
  struct Page {
    const char* Name;
    Args Of;
    std::vector<std::string_view> Texts;
  };
  for (auto& page : std::vector<Page>{
           {"RefundGoodGui", {paid}, {"选择退款商品", "全选"}},
           {"ApplyRefundGui", {paid, 25.12f, std::string("3,8,")}, {"25.12", "联系不上商家"}},
           {"RefundDetailGui", {7, 101}, {"微信账户", "已退款"}},
           {"PackageApplyBackGui", {PayType::MemberPackage, paid}, {"兑换码信息(1)", "复制", "去使用"}},
           {"PackagePresentGui", {11, std::string("水巷慢行"), 35}, {"水巷慢行", "送好友"}},
           {"InterpretRightGui", {std::string("ZX00111"), 11}, {"微信好友"}},
           {"SmartTripDetailsGui", {101, 1011}, {"智游行程详情", "图文详情"}},
           {"OtherPackageGui", {PackageType::Company, company}, {"提交需求", "企业专享", "¥88"}},
           {"OtherPackageGui", {PackageType::Normal}, {"立即购买"}},
           {"BusinessRequireGui", {}, {"人数", "50"}},
       }) {
    SCOPED_TRACE(page.Name);
    GuiManager::Instance->Open(page.Name, page.Of);
    RunFor(3);
    EXPECT_TRUE(GuiManager::Instance->GetGuiOpen(page.Name));
    for (auto text : page.Texts) EXPECT_TRUE(sight::FindText(text)) << text;
    GuiManager::Instance->Close(page.Name);
    RunFor(1);
  }
}

TEST_F(ShopPagesTest, TheCardOfPresentsIsAsHighAsItsRows) {
  auto& codes = SelfGuidePackageCtrl::Instance->Codes;
  GuiManager::Instance->Open("PackagePresentGui", {11, std::string("水巷慢行"), 35});
  RunFor(3);
  ASSERT_EQ(codes->size(), 1);
  Node& row = *sight::FindText("送好友")->node().Parent()->Parent();
  Node& card = *sight::Find("MiddleView")->Parent();
  EXPECT_LT(card.Size().y, row.Size().y + 330);
}

TEST_F(ShopPagesTest, ARefundIsTheSumOfWhatIsChosen) {
  GuiManager::Instance->Open("RefundGoodGui", {std::string("880000111755100407")});
  RunFor(2);
  Click("Btn");
  RunFor(0.5);
  EXPECT_TRUE(sight::FindText("请先选择退款项目!"));
  auto& all = *sight::Find("All")->Get<Toggle>();
  all.SetIsOn(true);
  Click("Btn");
  RunFor(2);
  EXPECT_TRUE(sight::FindText("272")) << "3 × 58 and 98";
  GuiManager::Instance->Close("ApplyRefundGui");
  RunFor(1);
  sight::Find("Row[2]")->Get<Toggle>()->SetIsOn(false);
  EXPECT_FALSE(all.IsOn());
}

TEST_F(ShopPagesTest, ACompanyLearnsWhatItsRequestLacks) {
  GuiManager::Instance->Open("BusinessRequireGui");
  RunFor(2);
  std::string long_text;
  for (int i = 0; i < 201; ++i) long_text += "船";
  struct Case {
    std::string Name, Buyer, Phone, Request, Told;
  };
  for (auto& each : {Case{"", "", "", "", "企业名称不能为空"}, Case{"枕溪茶社", "", "", "", "采购人不能为空"},
                     Case{"枕溪茶社", "阿禾", "12345678901", "", "手机号码规范不符合"},
                     Case{"枕溪茶社", "阿禾", "13800000000", "", "详细需求不能为空"},
                     Case{"枕溪茶社", "阿禾", "13800000000", long_text, "详细需求不能超过200个字"},
                     Case{"枕溪茶社", "阿禾", "13800000000", "坐船", "暂时没有提交成功"}}) {
    for (auto& [field, text] : {std::pair("NameInput", each.Name),
                                {"BuyerInput", each.Buyer},
                                {"PhoneInput", each.Phone},
                                {"RequireInput", each.Request}})
      sight::Find(field)->Get<InputField>()->SetText(text);
    Click("Submit");
    RunFor(0.5);
    EXPECT_TRUE(sight::FindText(each.Told)) << each.Told;
    RunFor(2);
  }
}

// Neither do pages hold these.
TEST_F(ShopPagesTest, CardsWithoutAPageFillThemselvesAnew) {
  Node& page = Stage.Root.Add("Page");
  page.SetSize({750, 1334});
  Scope& filling = RowFilling::Begin(page);
  auto add = [&](const char* layout) -> Node& {
    while (Node* old = page.Child(0)) old->DestroyNow();
    auto made = GuiManager::Instance->CreateUINode(layout, &page);
    RunFor(0.5);
    made.Value()->SetActive(true);
    return *made.Value();
  };
  auto seen = [&](std::vector<std::string_view> texts) {
    RunFor(1);
    for (auto text : texts) EXPECT_TRUE(sight::FindText(text)) << text;
  };

  auto& present = *add("ReceivePackageItem").Get<ReceivePackageItem>();
  auto show = [&](const char* record) {
    present.SetData(std::make_shared<ReceivePackageDto>(*FromJson<ReceivePackageDto>(record)), filling);
  };
  show(R"({"parent_name": "水巷慢行", "status": 1, "from_type": 2, "reserve_end_time": "2024-06-30 00:00:00",
           "goods": {"name": "一人慢行", "price": 29.9, "image": "place/bridge.png"}})");
  seen({"有效时间：2023-06-30至2024-06-30", "兑换", "¥29.9", "去使用"});
  show(R"({"parent_name": "水巷慢行", "status": 0})");
  seen({"未预约"});
  for (auto old : {"有效时间", "¥29.9", "去使用", "送兑换码"}) EXPECT_FALSE(sight::FindText(old)) << old;

  auto& strip = *add("SelfGuideEntryView").Get<SelfGuideEntryView>();
  std::vector<std::shared_ptr<TravelPackage>> owned;
  for (int i = 1; i <= 5; ++i)
    owned.push_back(std::make_shared<TravelPackage>(TravelPackage{i, "水巷慢行", "place/bridge.png"}));
  strip.Show(owned);
  float folded = strip.node().Height();
  strip.ShowAll();
  seen({"X 3"});
  EXPECT_FALSE(sight::FindText("X 4"));
  EXPECT_FLOAT_EQ(strip.node().Height(), folded + 2 * 164);

  auto& item = *add("SelfGuideTourContenItem").Get<SelfGuideTourContenItem>();
  PackageTourRecordDto package{.user_line_id = 1};
  auto contain = [&](const char* record) { item.SetData(*FromJson<UserPackageItem>(record), package); };
  contain(R"({"type": 1, "num": 2, "coupon": {"name": "茶点券", "coupon_goods": [
              {"name": "听雨茶楼", "store": {"public_place_id": 1}}, {"name": "外带"}]}})");
  seen({"茶点券 x2", "听雨茶楼"});
  EXPECT_FALSE(sight::FindText("外带")) << "nobody redeems it";
  contain(R"({"type": 0, "num": 1, "is_use": 1, "goods": {"name": "语音讲解"}})");
  seen({"语音讲解 x1", "已领取"});
  EXPECT_FALSE(sight::FindText("听雨茶楼"));

  auto& ctrl = *SelfGuidePackageCtrl::Instance;
  ctrl.PackageInfo = std::make_shared<PackageTourInfoDto>(PackageTourInfoDto{
      .child_package = std::vector<ChildPackage>{{.id = 7, .name = "双人", .price = 9.9f}}});
  ctrl.SelectTripPackageId = 7;
  ctrl.PackageBuyNum = 3;
  ctrl.allTickets = std::vector<SharedPackageTicket>();
  add("FeeBreakdownPanel").Get<FeeBreakdownPanel>()->Open();
  seen({"基本费用", "¥29.7", "¥9.9   ×3", "可选产品", "¥0"});

  add("PlaceOrderExtraItem").Get<PlaceOrderExtraItem>()->NameText->SetText("渡口船票");
  Click("OnToggle");
  seen({"渡口船票", "数量"});

  OtherPackageController company;
  company.Data = std::make_shared<OtherPackageDto>(OtherPackageDto{.id = 101});
  Node& comments = add("TourPackageComment");
  comments.Get<TourPackageComment>()->Load(company);
  RunFor(2);
  seen({"讲解很细"});
}

}  // namespace
}  // namespace citywalk
