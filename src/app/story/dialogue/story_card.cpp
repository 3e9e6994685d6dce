#include "app/story/dialogue/story_card.hpp"

#include "ui/text/text_line_extensions.hpp"

namespace citywalk {
HOST_COMPONENT(StoryCard);

void StoryCard::Show(Scope& filling, const std::string& picture, const std::string& who,
                     const std::string& about, const std::string& says) {
  constexpr int kWidth = 330, kMost = 9;
  title->SetText(who);
  text->SetText(about);
  bubble->SetActive(!says.empty());
  bubbleText->SetText(TextLineExtensions::AstrictText(says, kMost));
  pictures_.Show(filling, picture, image, kWidth);
}

}  // namespace citywalk
