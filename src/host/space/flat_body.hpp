#pragma once
#include "host/drawing/picture.hpp"
#include "host/stage/on_stage.hpp"

namespace citywalk {

// A picture that stands in space, as large as its node. It is copied, not turned: a camera that looks at it
// from aside sees it narrower.
class FlatBody : public OnStage<FlatBody> {
 public:
  SharedPicture picture;
  Color color;
  FIELDS(FlatBody, Component, picture, color)
};

}  // namespace citywalk
