#pragma once
#include "host/text/label.hpp"

namespace citywalk {

// Stands just behind a label, or before it; also below or above. 0 leaves that axis alone.
class FitterByText : public Component {
 public:
  void Fitter();

  Ref<Label> fitterText;
  float intervalWidth = 0, intervalHeight = 0;
  bool Inver = false;
  FIELDS(FitterByText, Component, fitterText, intervalWidth, intervalHeight, Inver)

  void OnCreate() override { Fitter(); }
};

}  // namespace citywalk
