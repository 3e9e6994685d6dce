#pragma once
#include "framework/base_component.hpp"
#include "host/fields.hpp"
#include "host/label.hpp"
#include "host/scroll_area.hpp"

namespace citywalk {

// Stands in for the phone's web view: shows the text of the page that is open.
class WebPanel : public BaseComponent {
 public:
  void Loaded() override;

  static std::string ReadableText(std::string_view html);  // with our own markup

 private:
  void show();
  Task<> load(std::string address);

  Ref<Node> page;
  Ref<ScrollArea> scroll;
  Ref<Label> text;
  FIELDS(WebPanel, BaseComponent, page, scroll, text)
  Task<> loading_;
};

}  // namespace citywalk
