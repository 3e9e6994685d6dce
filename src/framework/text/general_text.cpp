#include "framework/text/general_text.hpp"

#include "framework/settings/app_config.hpp"
#include "net/url_helper.hpp"

namespace citywalk {

const GeneralText::Text GeneralText::ExchangeActivityInfo =
    "1.<b>活动主题</b>：寻访古城，集故事卡兑好礼\n"
    "2.<b>活动时间</b>：以活动页面公布的日期为准\n"
    "3.<b>兑换时间</b>：活动期间每日9:00至17:00\n"
    "4.<b>活动礼品</b>：古城书签100份、手绘地图60份、木刻版画20份，数量有限，兑完即止\n"
    "5.<b>活动地点</b>：古城景区内\n"
    "6.<b>礼品提供</b>：古城景区游客中心及合作商户\n"
    "7.<b>参与方式</b>：到达指定景点，打开AR扫描完成打卡，即可获得对应的故事卡\n"
    "8.<b>兑换条件</b>：集齐宝箱列表中该礼品所需的全部故事卡\n"
    "9.<b>兑换流程</b>：在宝箱列表中领取兑换券，前往兑换地址，向工作人员出示兑换券后领取礼品\n"
    "10.<b>温馨提示</b>：请勿自行点击兑换按钮，自行兑换后兑换券立即失效\n"
    "11.<b>其他说明</b>：活动如有调整，以现场公告为准";

const std::string& GeneralText::TamberlinPhoneNumber() { return Config().Contact.TamberlinPhoneNumber; }

// The server has a page of its own when the settings name none.
std::string GeneralText::TextMessageUrl() {
  const std::string& own = Config().Contact.TextMessageUrl;
  return own.empty() ? staticPageUrl() + "service-chat" : own;
}
std::string GeneralText::DownloadURL() {
  const std::string& own = Config().Contact.DownloadURL;
  return own.empty() ? staticPageUrl() + "download" : own;
}

std::string GeneralText::staticPageUrl() { return UrlHelper::GetUrlByReport() + "/static-pages?flag="; }
std::string GeneralText::AgreementURL() { return staticPageUrl() + "package-agreement"; }
std::string GeneralText::PrivacyURL() { return staticPageUrl() + "user-privacy"; }
std::string GeneralText::LawURL() { return staticPageUrl() + "user-agreement"; }
std::string GeneralText::AboutusURL() { return staticPageUrl() + "about-us"; }
std::string GeneralText::DeleteMeURL() { return staticPageUrl() + "user-cancellation"; }

const std::map<char, std::string> GeneralText::NumberToStrMap = {
    {'0', "零"}, {'1', "一"}, {'2', "二"}, {'3', "三"}, {'4', "四"}, {'5', "五"},
    {'6', "六"}, {'7', "七"}, {'8', "八"}, {'9', "九"}, {' ', ""}};

std::string GeneralText::NumberToChinese(int number) {
  std::string digits = std::to_string(number);
  if (digits.size() == 1) return NumberToStrMap.at(digits[0]);
  char tens = digits[0] == '1' ? ' ' : digits[0], ones = digits[1] == '0' ? ' ' : digits[1];
  return NumberToStrMap.at(tens) + "十" + NumberToStrMap.at(ones);
}

}  // namespace citywalk
