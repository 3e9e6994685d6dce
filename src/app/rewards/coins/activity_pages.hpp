#pragma once
#include "app/rewards/sharing/activity_share_service.hpp"
#include "app/rewards/sharing/third_share_gui.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "host/controls/slider.hpp"
#include "host/drawing/raw_image.hpp"
#include "host/text/label.hpp"
#include "ui/lists/item_list.hpp"
#include "ui/lists/list_note.hpp"

namespace citywalk {

// A task and how far the visitor has come.
class CommonTaskItem : public Component {
 public:
  void SetDate(const GradeTaskDto& task, Scope& filling);

 private:
  Ref<Label> nameText, currentText, awardText;
  Ref<Slider> slider;
  Ref<RawImage> item;
  Ref<Node> getAward, ready;  // claimed already; to be claimed by a tap
  FIELDS(CommonTaskItem, Component, nameText, currentText, awardText, slider, item, getAward, ready)
  Texture2DCacheTools::Names cachedTextures_;
};

// Tasks that earn coins, those first whose coins can be claimed.
class ActivityCommonTaskGui : public BaseComponent {
 public:
  void OnCreate() override;
  void OnEnable() override;
  static void Sort(std::vector<GradeTaskDto>& tasks);

 private:
  Task<> refreshTask();
  Task<> claim(int id);

  Ref<ItemList> view;
  Ref<ListNote> empty;
  FIELDS(ActivityCommonTaskGui, BaseComponent, view, empty)
};

// Earns something by spreading the app: what, and the button for it.
class SpreadingPage : public BaseComponent {
 public:
  void OnCreate() override;
  void OnEnable() override { load(); }

 protected:
  virtual Task<> load() = 0;
  virtual Task<> prepare(Ref<ThirdShareGui> sheet) = 0;
  virtual Task<bool> report() = 0;
  virtual const char* refusal() const { return nullptr; }  // what is said instead
  virtual const char* thanks() const { return "奖励已通过邮件发送，请及时查收"; }

  Ref<Node> shareBtn;
  FIELDS(SpreadingPage, BaseComponent, shareBtn)

 private:
  Task<> share();
  Task<> shared();
  Ref<ThirdShareGui> thirdShareGui_;
};

// A poster for all friends.
class ActivityShareGui : public SpreadingPage {
 private:
  Task<> load() override;
  Task<> prepare(Ref<ThirdShareGui> sheet) override;
  Task<bool> report() override;
  const char* refusal() const override;

  Ref<Label> reward;
  SharedPicture SharePicture;
  FIELDS(ActivityShareGui, SpreadingPage, reward, SharePicture)
  std::optional<bool> isStatus_;  // none until the server has said
};

// The way to get the app, for one friend.
class ActivityInviteGui : public SpreadingPage {
 private:
  Task<> load() override;
  Task<> prepare(Ref<ThirdShareGui> sheet) override;
  Task<bool> report() override;
  const char* thanks() const override { return "好友来了以后，礼物会寄到您的邮件里"; }

  Ref<Label> inviteAward;
  Ref<RawImage> inviteImage;
  FIELDS(ActivityInviteGui, SpreadingPage, inviteAward, inviteImage)
  Texture2DCacheTools::Names cachedTextures_;
  Scope showing_{*this};
};

}  // namespace citywalk
