#pragma once
#include <array>
#include <map>
#include <string>

// The app's name in all texts; a macro, so that they can be joined at compile time.
#define APP_NAME "青岚阅苑"

namespace citywalk {

// The texts that several screens share, so that one price looks the same everywhere; formats are for
// fmt::format.
struct GeneralText {
  using Text = const char*;

  // Prices in yuan
  static constexpr Text PriceFormat = "¥{0}";
  static constexpr Text PriceFormat1 = "<size=25>¥</size><size=40>{0}</size>";
  static constexpr Text PriceFormat2 = "<size=20>¥</size><size=30>{0}</size>";
  static constexpr Text PriceFormat3 = "<size={0}>¥</size><size={1}>{2}</size>";
  static constexpr Text PriceFormat4 = "<size=20>¥</size><size=30>{0}</size><size=20>起</size>";
  static constexpr Text PriceFormat5 = "<size={0}>¥</size><size={1}>{2}</size><size={3}>起</size>";
  static constexpr Text Order_PriceFormat =
      "共<color=#140F0B>{0}</color>件 | 总价：<color=#C90909>¥{1}</color>";
  static constexpr Text PlaceInfo_PublicPlacePriceFormatr = "<b>客单价</b>: ¥{0}";
  static constexpr Text PlaceInfo_PlacePriceFormat = "景区费用: ¥{0}";

  // Quantities and progress
  static constexpr Text MultipliedFormat = "{0} x{1}";
  static constexpr Text MultipliedFormat1 = "x{0}";
  static constexpr Text MultipliedFormat2 = "{0}x{1}";
  static constexpr Text ProcessFormat = "{0}/{1}";
  static constexpr Text ProcessFormat1 = "({0}/{1})";
  static constexpr Text ProcessFormat2 = "收集进度{0}/{1}";
  static constexpr Text ProcessFormat3 = "（{0}/{1}）";
  static constexpr Text ProcessFormat4 = "<color={0}>{1}</color>/{2}";
  static constexpr Text SaleFormat = "{0}已玩";
  static constexpr Text TextColorFormat = "<color={0}>{1}</color>";

  // Lines, stations and orders
  static constexpr Text PayTimeFormat = "预计游玩时长{0}分钟";
  static constexpr Text WelcomeScenicFormat = "欢迎来到{0}";
  static constexpr Text OrderFormat = "第{0}站";
  static constexpr Text Line_ChooseStartPointTip = "请选择您出发的起点";
  static constexpr Text Order_OnGeneralTip = "正在生成订单，请勿重复下单";
  static constexpr Text Order_Number = "订单号: {0}";
  static constexpr Text Order_Time = "下单时间：{0}";
  static constexpr Text NoviceTimeFoart = "活动截止日期:{0}";

  // Packages and tickets
  static constexpr Text Package_NameFormat = "{0} ({1}/{2})";
  static constexpr Text Package_EffectiveTimeFormat = "使用有效期：{0}至{1}";
  static constexpr Text Package_EffectiveTimeFormat1 = "有效期至：{0}";
  static constexpr Text Package_EffectiveTimeFormat2 = "有效期：{0}";
  static constexpr Text Package_EffectiveTimeFormat3 = "有效时间：{0}至{1}";
  static constexpr Text Package_EffectiveTimeFormat4 = "{0}至{1}";
  static constexpr Text Package_OrderTimeFormat = "下单时间：{0}";
  static constexpr Text Package_ReserveEndFormat = "预约截止时间：{0}";
  static constexpr Text Package_UseAddressFormat = "使用地址：{0}";
  static constexpr Text Package_ImageTextTitleFormat = "{0}（<size=23>{1}{2}</size>）";
  static constexpr Text Package_ChooseLineTip = "请选择行程线路";
  static constexpr Text Package_ChooseNumTip = "请选择份数";
  static constexpr Text Package_SeleteTicketDate = "请选择门票使用日期";
  static constexpr Text Package_TicketNumMinLimitFormat = "限制最少购买{0}份";
  static constexpr Text Package_TicketNumMaxLimitFormat = "限制最多购买{0}份";
  static constexpr Text Package_GuideStr = "原创官玩法创作&情景旁白";
  static constexpr Text Package_BuyTicketFailFormat =
      "{0}门票因系统原因目前暂时无法订购，门票付款金额已打回原支付账户";
  static constexpr Text Package_PresentTip =
      "<size=27>当前套餐好友正在领取中，若使用后，好友将无法领取，确认要使用吗？</size>";

  // Awards and exchanges
  static constexpr Text ExchangeSucceedString = "兑换成功，请前往【我的兑换券】查收";
  static constexpr Text ExchangeFailString = "兑换失败";
  static constexpr Text OverTimeString = "已过期";
  static constexpr Text GetSetmealRewardTip = "奖励已发送至邮箱";
  static constexpr Text GetSetmealRewardCondition = "图集解锁<color=#FFBA27>{0}</color>个图鉴可领取宝箱";
  static constexpr Text ForImmediateUseStr = "立即使用";
  static constexpr Text UsedStr = "已使用";
  static constexpr Text OveTimeStr = "已过期";
  static constexpr Text UseAwardHitStr =
      "请在现场工作人员的配合下使用<color=#FFBA27>{0}</color>，"
      "<color=#555555><b>自行兑奖无效</b></color>，兑奖后该奖励将立即失效！";
  static constexpr Text UseAwardTimeLimitStr = "限{0}前兑换";
  static const Text ExchangeActivityInfo;

  // Search, comments, weather and places
  static constexpr Text SearchInputStr = "查找景点、美食、住宿";
  static constexpr Text SearchNullTip = "没有相关搜索哦";
  static constexpr Text MainHeaderSearchInputStr = "<color=#de350b>类型：{0}</color>";
  static constexpr Text Comment_IncludeSensitiveWords = "评论不能包含敏感词汇";
  static constexpr Text Comment_NullTip = "发送内容不能为空";
  static constexpr Text Comment_NumLimitFormat = "评论字数最多{0}个字";
  static constexpr Text Weather_WindPowerFormat = "{0}级别";
  static constexpr Text Weather_DateStr = "{0}.{1}";
  static constexpr Text Weather_TempFormat = "{0}°";
  static constexpr std::array<Text, 7> Weather_WeakStr = {"周一", "周二", "周三", "周四",
                                                          "周五", "周六", "周日"};
  static constexpr Text PlaceInfo_ClassFormat = "<b>类别</b>: {0}";
  static constexpr Text PlaceInfo_AddressFormat = "<b>地址</b>: {0}";
  static constexpr Text PlaceInfo_OpenTimeFormat = "<b>时间</b>: {0}";
  static constexpr Text PlaceInfo_GuideFormat = "<b>游览时长</b>: {0}";
  static constexpr Text PlaceInfo_DistanceFormat = "<color=#458D8C>{0}</color>米";

  // Popups, phone and identity
  static constexpr Text PopTitle1 = "温馨提示";
  static constexpr Text PopTitle2 = "操作提示";
  static constexpr Text NetFailTip = "网络连接异常";
  static constexpr Text PhoneFormat = "tel:{0}";
  static constexpr Text Begin_mobile_phone = "^1[3-9][0-9]{9}$";
  static constexpr Text ProtocalFormat =
      "需同意<a href=Law><color=#004EFF>《" APP_NAME "实景数字剧本游合同》</color></a>才能操作";
  static const std::string& TamberlinPhoneNumber();  // customer service, when the server names none
  static std::string TextMessageUrl();               // its chat page
  static std::string DownloadURL();

  // Sharing
  static constexpr Text ShareFileName = "ShareIcon";
  static constexpr Text ShareName = "ActivityShare.png";
  static constexpr Text ShareTitle0 = "一起逛逛这座城市";
  static constexpr Text ShareText0 = "旅行目的地的语音导览，轻松出行~";
  static constexpr Text ShareTitle1 = "送你" APP_NAME "{0}";
  static constexpr Text ShareTitle2 = "送你" APP_NAME "{0}";
  static constexpr Text ShareText1 = "领取流程：\n1.下载并登录" APP_NAME
                                     "APP\n2.选择【我的-兑换码】\n"
                                     "3.输入兑换码，点击【兑换】即可兑换套餐\nAPP下载：{0}\n兑换码：{1}";
  static constexpr Text ShareText2 = "兑换码：{0}，选择【我的-兑换码】兑换套餐";
  static constexpr Text ServerShareText1 =
      "领取流程：\n1.下载并登录" APP_NAME
      "APP\n2.选择【我的-兑换码】\n"
      "3.输入兑换码，点击【兑换】即可激活服务\nAPP下载：{0}\n兑换码：{1}";
  static constexpr Text ServerShareText11 =
      "领取流程：\n1.下载并登录" APP_NAME
      "APP\n2.选择【我的-兑换码】\n"
      "3.输入兑换码，点击【兑换】即可兑换剧本包\nAPP下载：{0}\n兑换码：{1}";
  static constexpr Text ServerShareText2 = "兑换码：{0}，选择【我的-兑换码】激活服务";
  static constexpr Text ServerShareText21 = "兑换码：{0}，选择【我的-兑换码】兑换剧本包";

  // Documents on the web
  static std::string staticPageUrl();  // without its flag
  static std::string AgreementURL();
  static std::string PrivacyURL();
  static std::string LawURL();
  static std::string AboutusURL();
  static std::string DeleteMeURL();

  // Small numerals: 12 is 十二. Reads the first two digits only.
  static const std::map<char, std::string> NumberToStrMap;
  static std::string NumberToChinese(int number);
};

}  // namespace citywalk
