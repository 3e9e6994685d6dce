#pragma once
#include "host/stage/component.hpp"

namespace citywalk {

// What moves a layout's `Sheet`, which lies over the lower part of its page: as high as what it shows, which
// scrolls when that is too much.
class SheetPanel : public Component {
 public:
  void SetTitle(const std::string& title);
  void Open();
  void Close();
  Callback<> Closed;

  void OnCreate() override;
  void OnLayout() override;
  FIELDS(SheetPanel, Component)

 protected:
  float Spare() const;  // how much higher its content could be without being scrolled
};

}  // namespace citywalk
