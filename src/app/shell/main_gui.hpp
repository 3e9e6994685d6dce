#pragma once
#include "framework/base_gui.hpp"
#include "host/label.hpp"
#include "host/raw_image.hpp"

namespace citywalk {

// The main screen: the current area's map, who is here, and the ways on.
class MainGui : public BaseGui {
 public:
  void Init() override;
  Task<> OnInitDataStart(Scope& opening) override;
  void OnAppearEnd() override;

 private:
  Task<> showHead(Scope& opening, std::string address);
  void askToLogOut();

  Ref<RawImage> head;
  Ref<Label> area, nickname, level;
  FIELDS(MainGui, BaseGui, head, area, nickname, level)
};

}  // namespace citywalk
