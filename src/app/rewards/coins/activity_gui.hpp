#pragma once
#include "app/rewards/coins/activity_services.hpp"
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_gui.hpp"
#include "host/controls/slider.hpp"
#include "host/text/label.hpp"
#include "ui/choices/toggle_group_panel.hpp"
#include "ui/lists/item_list.hpp"

namespace citywalk {

// One tab of the hub.
class ActivityTab : public BaseComponent {
 public:
  virtual Task<> InitData(Scope& showing) = 0;
};

// A task that earns coins.
class CommonTaskItem : public Component {
 public:
  void SetDate(const GradeTaskDto& task);

 private:
  Ref<Label> taskName, currentText, awardText;
  Ref<Slider> slider;
  Ref<citywalk::Node> claimable, getAward;  // the sign on one to be claimed, the cover over one that was
  FIELDS(CommonTaskItem, Component, taskName, currentText, awardText, slider, claimable, getAward)
};

// The tasks: those to be claimed first, those that were last.
class ActivityCommonTaskGui : public ActivityTab {
 public:
  Task<> InitData(Scope& showing) override;

 private:
  Task<> claim(Scope& showing, int id);

  Ref<ItemList> everydayData;
  FIELDS(ActivityCommonTaskGui, ActivityTab, everydayData)
  bool claiming_ = false;
};

// Sharing a poster, which is rewarded once a day.
class ActivityShareGui : public ActivityTab {
 public:
  void OnCreate() override;
  Task<> InitData(Scope& showing) override;

 private:
  Task<> share();

  SharedPicture SharePicture;
  Ref<citywalk::Node> shareBtn;
  Ref<Label> reward;
  FIELDS(ActivityShareGui, ActivityTab, SharePicture, shareBtn, reward)
  bool isStatus = false;
};

// Inviting friends to the app.
class ActivityInviteGui : public ActivityTab {
 public:
  void OnCreate() override;
  Task<> InitData(Scope& showing) override;

 private:
  Task<> invite();

  Ref<citywalk::Node> shareBtn;
  Ref<Label> inviteAward;
  Ref<Image> inviteImage;
  FIELDS(ActivityInviteGui, ActivityTab, shareBtn, inviteAward, inviteImage)
  Texture2DCacheTools::Names cachedTextures_;
};

// How coins are earned, in three tabs; opened with 1 to 3, else on the first.
class ActivityGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;

 private:
  Ref<ToggleGroupPanel> btns;
  Ref<citywalk::Node> activities;
  FIELDS(ActivityGui, BaseGui, btns, activities)
  Scope showing_{*this};
};

// The choice among them.
class GradeTaskTypeGui : public BaseGui {
 public:
  void Init() override;
};

}  // namespace citywalk
