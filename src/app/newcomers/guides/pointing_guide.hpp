#pragma once
#include "app/town/lines/line_info.hpp"
#include "framework/screens/guide_view_base.hpp"

namespace citywalk {

// A guide that dims all but one thing and says what that is for. It goes with the next touch. Only what is
// bright answers that touch, too.
class PointingGuide : public GuideViewBase {
 public:
  void InitGuide(const Args& data) override;
  void SetData(const Args& data) override;  // guide type, what to point at
  void OnEnable() override;
  void OnUpdate() override;

 protected:
  void pointAt(glm::vec2 place);  // in the page's coordinates
  virtual void touched();
  Ref<Node> target_;         // followed, since its page may still be on the way
  Ref<Node> guidePos, note;  // what stays bright, the text beside it
  FIELDS(PointingGuide, GuideViewBase, guidePos, note)

 private:
  double shown_ = 0;
};

class MineGuide : public PointingGuide {};          // the visitor's own page
class ArriveRemindGuide : public PointingGuide {};  // something is to be found here

// Where the line begins that was just chosen. Whoever touches the place or the text is taken there; the map
// and its buttons answer as ever.
class RouteGuide : public PointingGuide {
 public:
  void SetData(const Args& data) override;  // guide type, the first station
  void OnUpdate() override;

 private:
  void touched() override;

  Ref<Label> words;
  FIELDS(RouteGuide, PointingGuide, words)
  SharedSite site_;
  std::optional<glm::vec2> place_;
};

}  // namespace citywalk
