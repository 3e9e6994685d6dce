#pragma once
#include <limits>

#include "host/data/fields.hpp"
#include "host/stage/component.hpp"

namespace citywalk {

// Gives its node the size that its label, picture or layout group would like.
class ContentFitter : public Component {
 public:
  enum class Fit { Unconstrained, Preferred, Filling };  // Filling: at least as large as its parent
  BOOST_DESCRIBE_NESTED_ENUM(Fit, Unconstrained, Preferred, Filling)
  Fit horizontalFit = Fit::Unconstrained;
  Fit verticalFit = Fit::Unconstrained;
  float widest = std::numeric_limits<float>::max();
  float tallest = std::numeric_limits<float>::max();
  FIELDS(ContentFitter, Component, horizontalFit, verticalFit, widest, tallest)

  // From code, so that the change is seen
  void SetFit(Fit horizontal, Fit vertical);

  float OwnSize(int axis) const override;
};

// Keeps the node's width : height.
class AspectFitter : public Component {
 public:
  enum class Mode { WidthControlsHeight, HeightControlsWidth, FitInParent, EnvelopeParent };
  BOOST_DESCRIBE_NESTED_ENUM(Mode, WidthControlsHeight, HeightControlsWidth, FitInParent, EnvelopeParent)
  Mode aspectMode = Mode::WidthControlsHeight;
  float aspectRatio = 1;
  FIELDS(AspectFitter, Component, aspectMode, aspectRatio)

  // From code, so that the change is seen
  void SetRatio(float ratio);

  float OwnSize(int axis) const override;
  void OnLayout() override;
};

}  // namespace citywalk
