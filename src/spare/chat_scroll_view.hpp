#pragma once
#include "host/controls/scroll_area.hpp"
#include "host/text/label.hpp"
#include "ui/lists/row_filling.hpp"

namespace citywalk {

// A conversation, newest below. Each message has its place from the beginning; a few nodes show those in
// view.
//
//   chat->InitItemCallBack = {this, &ChatGui::ShowMessage};  // (Node* item, int index)
//   chat->Init(texts);
//   chat->Add(text);
class ChatScrollView : public Component {
 public:
  void Init(const std::vector<std::string>& texts);
  void Init(const std::vector<int>& heights);
  void Add(const std::string& text) { Add(CheckItemHeigh(text)); }
  void Add(int height);  // nothing before the first Init
  int CheckItemHeigh(const std::string& text);

  Callback<Node*, int> InitItemCallBack;

  Ref<Node> checkItem;  // measures; its first child has the label
  Ref<ScrollArea> scrollRect;
  Ref<Node> itemModel;
  glm::vec2 startOffSet{10, 10};
  float itemSpace = 10, moveTweenTime = 0.6f;
  FIELDS(ChatScrollView, Component, checkItem, scrollRect, itemModel, startOffSet, itemSpace, moveTweenTime)

  void OnLateUpdate() override;

 private:
  struct Item {
    Ref<Node> Shown;
    int Index = -1;
  };
  void append(int height);
  void toBottom(bool animated);
  void showSeen();
  float viewHeight() const { return scrollRect->node().Height(); }

  std::vector<float> tops_, heights_;  // of the messages, from the content's top
  std::vector<Item> items_;
  std::optional<float> seen_at_;
  bool initialized_ = false;
};

}  // namespace citywalk
