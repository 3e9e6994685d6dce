#include "app/story/dialogue/story_card.hpp"

#include "ui/lists/loop_list.hpp"
#include "ui/text/text_line_extensions.hpp"

namespace citywalk {
HOST_COMPONENT(StoryCard);

// A finger on the text leafs, too.
void StoryCard::OnCreate() {
  about->onEndDrag.Add(this, [this](const PointerEvent& event) {
    if (auto* gallery = node().GetInParents<LoopList>()) gallery->OnEndDrag(event);
  });
}

void StoryCard::Show(Scope& filling, const std::string& picture, const std::string& who,
                     const std::string& intro, const std::string& says) {
  constexpr int kWidth = 330, kMost = 9;
  title->SetText(who);
  text->SetText(intro);
  text->node().SetAnchoredPosition({0, 0});  // from its beginning
  bubble->SetActive(!says.empty());
  bubbleText->SetText(TextLineExtensions::AstrictText(says, kMost));
  blank->SetActive(picture.empty());
  pictures_.Show(filling, picture, image, kWidth);
}

}  // namespace citywalk
