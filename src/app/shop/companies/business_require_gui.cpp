#include "app/shop/companies/business_require_gui.hpp"

#include <regex>

#include "app/shop/service/self_guide_tour_service.hpp"
#include "framework/feedback/tip_manager.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/text/filter_help.hpp"
#include "framework/text/general_text.hpp"
#include "host/base/utf16.hpp"

namespace citywalk {
HOST_COMPONENT(BusinessRequireGui);

void BusinessRequireGui::Init() {
  BaseGui::Init();
  numInput->BuyNumMin = BuyPackageConfigData::BusinessBuyMinNum;
  numInput->BuyNumMax = BuyPackageConfigData::PackageBuyMax;
  OnClick("Submit", {this, [this] { submit(Opening()); }});
}

std::string BusinessRequireGui::missing() const {
  constexpr int kLongest = 200;
  auto lacks = [](const Ref<InputField>& field, const std::string& name) -> std::string {
    if (field->Text().empty()) return name + "不能为空";
    return FilterHelp::Instance->OnValueChanged(field->Text()) ? name + "不能包含敏感词汇" : "";
  };
  std::string number = phoneInput->Text(), text = lacks(nameInput, "企业名称");
  if (text.empty()) text = lacks(buyerInput, "采购人");
  if (!text.empty()) return text;
  if (number.empty()) return "手机号不能为空";
  if (!std::regex_match(number, std::regex(GeneralText::Begin_mobile_phone))) return "手机号码规范不符合";
  text = lacks(requireInput, "详细需求");
  if (!text.empty()) return text;
  return Utf16Length(requireInput->Text()) > kLongest ? "详细需求不能超过200个字" : "";
}

Task<> BusinessRequireGui::submit(Scope& opening) {
  if (std::string text = missing(); !text.empty()) co_return TipManager::Instance->Toast(text);
  bool taken = co_await SelfGuideTourService::Instance->SubmitBussinessRequire(
      nameInput->Text(), buyerInput->Text(), phoneInput->Text(), numInput->Num, requireInput->Text());
  if (!taken) co_return TipManager::Instance->Toast("暂时没有提交成功，请联系客服");
  GuiManager::Instance->Close(this);
  TipManager::Instance->Toast("提交成功");
}

void BusinessRequireGui::Close() {
  BaseGui::Close();
  for (auto& field : {nameInput, buyerInput, phoneInput, requireInput}) field->SetText("");
}

}  // namespace citywalk
