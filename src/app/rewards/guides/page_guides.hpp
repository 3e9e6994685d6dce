#pragma once
#include "app/lines/service/line_service.hpp"
#include "framework/screens/guide_view_base.hpp"

namespace citywalk {

// Points at a control of the page beneath, which whoever asks for the guide hands over. A tap ends it.
class MineGuide : public GuideViewBase {
 public:
  void SetData(const Args& data) override;
  void OnCreate() override;
  void OnUpdate() override;

 protected:
  Ref<citywalk::Node> clickBg, rect;  // rect: the pointer
  FIELDS(MineGuide, GuideViewBase, clickBg, rect)

 private:
  Ref<citywalk::Node> target_;
};

// Points at the two buttons of something that the visitor has bought.
class PlayPackageGuide : public MineGuide {
 public:
  void SetData(const Args& data) override;
  void OnUpdate() override;

 private:
  Ref<citywalk::Node> openGuideTransform;
  FIELDS(PlayPackageGuide, MineGuide, openGuideTransform)
  Ref<citywalk::Node> route_;
};

// Over an arrival: its button leads on to what is to be found.
class ArriveRemindGuide : public GuideViewBase {
 public:
  void SetData(const Args& data) override;
  void OnCreate() override;

 private:
  void click();

  Ref<citywalk::Node> rect;
  FIELDS(ArriveRemindGuide, GuideViewBase, rect)
  Ref<BaseGui> arriveRemindGui;
  bool isExperience = false;
};

// Points at the first station of the line that the visitor has just chosen.
class RouteGuide : public GuideViewBase {
 public:
  void SetData(const Args& data) override;
  void OnCreate() override;

 private:
  void setPos();
  void startGuide();

  Ref<citywalk::Node> clickBg, guidePos, guideMutilBtn;  // a finger for one player, one for several
  FIELDS(RouteGuide, GuideViewBase, clickBg, guidePos, guideMutilBtn)
  SharedSite lineSite;
};

}  // namespace citywalk
