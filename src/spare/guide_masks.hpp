#pragma once
#include "host/drawing/image.hpp"

namespace citywalk {

// The newcomer guides dim the screen and leave openings over what they explain. Each of these stands on the
// image that dims and gives its material the openings' numbers.

enum class MaskType { Circle, Rect };
BOOST_DESCRIBE_ENUM(MaskType, Circle, Rect)

// One opening that follows its target: a circle, which may close in on it, or a rectangle between four
// markers.
class GuideMaskCtr : public Component {
 public:
  void OnStart() override { apply(); }
  void OnUpdate() override { apply(); }

 private:
  static constexpr float End = 0.066f;  // the closing circle stops here
  void apply();
  void showRect(Material& mask) const;
  void showCircle(Material& mask);
  void closeIn();
  glm::vec2 shareOf(const Node& target) const;  // of the image's size, from its lower left corner

  MaskType mMaskType = MaskType::Circle;
  float mAlpha = 0.5f, mCircleRange = 0.1f, mSilder = 0.005f;
  Ref<Node> mTarget;
  std::vector<Ref<Node>> mRects;  // at the lower, left, upper and right edge
  bool mPlayAni = false;
  FIELDS(GuideMaskCtr, Component, mMaskType, mAlpha, mCircleRange, mSilder, mTarget, mRects, mPlayAni)
  float mStart_ = 0.3f;
  int steps_ = 0;
};

// Two rectangular openings.
class GuideRectsCtr : public Component {
 public:
  void OnEnable() override;

 private:
  Ref<Node> _maskRect, _maskRect2;
  FIELDS(GuideRectsCtr, Component, _maskRect, _maskRect2)
};

enum class CircleRectType { Circle, CircleRect, CircleRectPos };
BOOST_DESCRIBE_ENUM(CircleRectType, Circle, CircleRect, CircleRectPos)

// A round opening, a rounded rectangle, or a band across the whole width.
class CircleRectCtr : public Component {
 public:
  void OnEnable() override;

 private:
  CircleRectType MyType = CircleRectType::Circle;
  bool IsBigCircle = false;
  Ref<Node> _maskRect;
  FIELDS(CircleRectCtr, Component, MyType, IsBigCircle, _maskRect)
};

}  // namespace citywalk
