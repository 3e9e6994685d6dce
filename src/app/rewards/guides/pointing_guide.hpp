#pragma once
#include "framework/screens/guide_view_base.hpp"

namespace citywalk {

// A guide that dims all but one thing and says what that is for. A tap anywhere ends it.
class PointingGuide : public GuideViewBase {
 public:
  void InitGuide(const Args& data) override;

 protected:
  void pointAt(glm::vec2 place);  // in the page's coordinates
  void pointAt(const citywalk::Node& target);
  virtual void clicked() { CloseGuide(); }

 private:
  Ref<citywalk::Node> guidePos, note, clickBg;  // what stays bright, the text beside it, all the page
  FIELDS(PointingGuide, GuideViewBase, guidePos, note, clickBg)
};

// The visitor's own page.
class MineGuide : public PointingGuide {
 public:
  void SetData(const Args& data) override;  // guide type, what to point at
};

// Where the line begins that was just chosen; the tap opens that station.
class RouteGuide : public PointingGuide {
 public:
  void SetData(const Args& data) override;  // guide type, the first station

 private:
  void clicked() override;
  int site_ = 0;
};

}  // namespace citywalk
