#pragma once
#include "assets/texture_2d_cache_tools.hpp"
#include "host/controls/scroll_area.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// Somebody or something of a story, as a gallery shows it.
class StoryCard : public Component {
 public:
  void Show(Scope& filling, const std::string& picture, const std::string& name, const std::string& text,
            const std::string& bubble = "");
  void OnCreate() override;

 private:
  Ref<Image> image;
  Ref<Label> title, text, bubbleText;
  Ref<ScrollArea> about;  // the text's
  Ref<Node> bubble;       // what they say
  Ref<Node> blank;        // in place of a picture
  FIELDS(StoryCard, Component, image, title, text, about, bubbleText, bubble, blank)
  Texture2DCacheTools::Names pictures_;
};

}  // namespace citywalk
