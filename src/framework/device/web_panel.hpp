#pragma once
#include <map>

#include "framework/screens/base_component.hpp"
#include "host/controls/scroll_area.hpp"
#include "host/data/fields.hpp"
#include "host/drawing/image.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// Stands in for the phone's web view: shows the first picture and the text of the page that is open.
class WebPanel : public BaseComponent {
 public:
  void Loaded() override;

  static std::string ReadableText(std::string_view html);  // with our own markup
  // The address of its first picture; empty when there is none.
  static std::string FirstPicture(std::string_view html, std::string_view page);

 private:
  void show();
  Task<> load(std::string address);
  Task<> loadPicture(std::string address);

  Ref<Node> page, empty, retry;  // `empty` when it could not be had
  Ref<ScrollArea> scroll;
  Ref<Image> picture;
  Ref<Label> text;
  FIELDS(WebPanel, BaseComponent, page, empty, retry, scroll, picture, text)
  Task<> loading_;
  std::map<std::string, std::string> read_;  // pages by address
  std::string pictured_;                     // the address of the picture that came last
};

}  // namespace citywalk
