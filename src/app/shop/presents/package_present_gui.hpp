#pragma once
#include "app/rewards/sharing/third_share_gui.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/lists/list_note.hpp"

namespace citywalk {

// A code that can be sent to a friend until somebody has used it.
class SelfGuidePresentItem : public Component {
 public:
  void Show(const std::string& name, bool used, Callback<> send);

  void OnCreate() override;

 private:
  Ref<Label> NamText;
  Ref<Node> useStatusGo, sendBtnGo;
  FIELDS(SelfGuidePresentItem, Component, NamText, useStatusGo, sendBtnGo)
  Callback<> OnClickAction;
};

// Gives something to friends by its codes: [the bought item, its name, the area]. With a fourth argument that
// isn't 0 it sends the code of a received package at once.
class PackagePresentGui : public BaseGui {
 public:
  void Init() override;
  void SetArgs() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnLayout() override;

 private:
  void explain(bool open);
  void close();
  void showCodes();
  Task<> share(Scope& opening, std::string code);
  void shared();
  void ended();

  Ref<Label> title, sendTitle;
  Ref<Node> view, middleView, sendView;
  Ref<ListNote> empty;
  Ref<ItemList> presents;
  FIELDS(PackagePresentGui, BaseGui, title, sendTitle, view, middleView, sendView, empty, presents)
  bool received_ = false;
  Ref<ThirdShareGui> sheet_;
};

// Sends one code to a friend: [the code, the bought item].
class InterpretRightGui : public BaseGui {
 public:
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  void shared();

  Ref<ThirdShareGui> sheet_;
};

}  // namespace citywalk
