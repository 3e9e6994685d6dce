#include "framework/screens/gui_header.hpp"

#include "framework/kernel/core.hpp"
#include "framework/kernel/main_screen.hpp"
#include "framework/screens/event_trigger_listener.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/safe_area_panel.hpp"
#include "host/stage/node_ref.hpp"

namespace citywalk {
HOST_COMPONENT(GuiHeader);

// Over the whole width; on a phone with a notch the ground reaches up behind it.
void GuiHeader::OnCreate() {
  SetHasLine(false);
  node().SetAnchoredPosition({0, 0});
  node().SetSizeDelta({0, sizeDeltaHeight});
  float notch = SafeAreaUtils::IsAndroidx() ? SafeAreaPanel::TopLineMagin : 0;
  if (notch > 0) bg->node().SetOffsets(bg->node().OffsetMin(), bg->node().OffsetMax() + glm::vec2(0, notch));
}

Task<Ref<GuiHeader>> GuiHeader::Create(BaseGui& screen, std::string title) {
  Node* place = screen.Get<NodeRef>()->FindLoosely("Header");
  auto header = co_await GuiManager::Instance->CreateUINode<GuiHeader>(place ? *place : screen.node(), true);
  screen.Header = header;
  if (header) header->Init(screen, title);
  co_return header;
}

void GuiHeader::Init(BaseGui& owner, const std::string& text, BackType type, FontStyle style) {
  owner_ = owner;
  SetTitle(text);
  if (hasBackBtn) EventTriggerListener::Get(*backBtnGo).OnClick.Add(this, &GuiHeader::back);
  if (style != FontStyle::Normal) {  // else as the layout has it
    title->SetBold(style == FontStyle::Bold || style == FontStyle::BoldAndItalic);
    title->SetItalic(style == FontStyle::Italic || style == FontStyle::BoldAndItalic);
  }
  SetBackType(type);
}

void GuiHeader::SetBackType(BackType type) {
  for (size_t i = 0; i < backType.size(); ++i) backType[i]->SetScale(i == static_cast<size_t>(type) ? 1 : 0);
}

void GuiHeader::SetHasBackBtn(bool shown) {
  hasBackBtn = shown;
  backBtnGo->SetScale(shown ? 1 : 0);
}

void GuiHeader::ShowOver(const ScrollArea& page, const std::string& text, float picture) {
  bool top = page.content->AnchoredPosition().y < picture;
  SetIsTransparentBackground(top);
  SetHasLine(!top);
  SetTitle(top ? "" : text);
  SetBackType(top ? BackType::Round : BackType::Normal);
}

void GuiHeader::SetBgAndTitleHidden() {
  bg->SetEnabled(false);
  title->SetEnabled(false);
}

void GuiHeader::SetOtherBtnClick(Node& button, Callback<Node*> click) {
  button.SetParent(node(), true);
  EventTriggerListener::Get(button).OnClick.Add(std::move(click));
}

void GuiHeader::back() {
  if (DoClose) {
    mainScreen().CleanVoices();
    GuiManager::Instance->Close(owner_);
  }
  BackHandle();
}

}  // namespace citywalk
