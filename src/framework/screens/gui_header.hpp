#pragma once
#include "framework/screens/base_gui.hpp"
#include "host/controls/scroll_area.hpp"
#include "host/drawing/image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// The title bar of a screen, which a layout asks for with `Heading="我的订单"`. Its back button closes the
// screen.
class GuiHeader : public BaseComponent {
 public:
  enum class BackType { Normal, Blod, Gray, White, Round };
  enum class FontStyle { Normal, Bold, Italic, BoldAndItalic };

  // Where the screen's layout has the key "Header", else behind all that the screen shows. Sets
  // screen.Header.
  static Task<Ref<GuiHeader>> Create(BaseGui& screen, std::string title);
  void Init(BaseGui& owner, const std::string& text, BackType type = BackType::Normal,
            FontStyle style = FontStyle::Normal);
  void SetTitle(const std::string& text) { title->SetText(text); }
  void SetBackType(BackType type);
  bool HasBackBtn() const { return hasBackBtn; }
  void SetHasBackBtn(bool shown);
  Node* BackButton() const { return hasBackBtn ? backBtnGo.Get() : nullptr; }
  bool HasLine() const { return lineGo->ActiveSelf(); }
  void SetHasLine(bool shown) { lineGo->SetActive(shown); }
  void SetIsTransparentBackground(bool transparent) { bg->SetEnabled(!transparent); }
  void SetTitleColorWhite() { title->color = {255, 255, 255}; }
  void SetTitleColorBlack() { title->color = {0, 0, 0}; }
  void SetBgAndTitleHidden();
  // Over the picture at the top of a page only the way back is seen; the bar comes once that is scrolled
  // away.
  void ShowOver(const ScrollArea& page, const std::string& text, float picture = 400);
  void Show() { node().SetScale(1); }
  void Hide() { node().SetScale(0); }
  // Another button of the screen moves into the header, where it was seen.
  void SetOtherBtnClick(Node& button, Callback<Node*> click);

  bool DoClose = true;
  Callback<> BackHandle;  // after every tap on the back button

  void OnCreate() override;

 private:
  void back();

  Ref<Image> bg;
  Ref<Label> title;
  Ref<Node> backBtnGo, lineGo;
  std::vector<Ref<Node>> backType;
  float sizeDeltaHeight = 112;
  bool hasBackBtn = true;
  FIELDS(GuiHeader, BaseComponent, bg, title, backBtnGo, lineGo, backType, sizeDeltaHeight, hasBackBtn)
  Ref<BaseGui> owner_;
};

}  // namespace citywalk
