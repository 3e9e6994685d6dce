#include "app/mine/help/image_show_gui.hpp"

#include "framework/screens/gui_header.hpp"
#include "framework/screens/gui_manager.hpp"
#include "ui/input/qt_pinch.hpp"

namespace citywalk {
HOST_COMPONENT(ImageShowGui);

void ImageShowGui::Init() {
  BaseGui::Init();
  Header->SetBgAndTitleHidden();
  Header->SetBackType(GuiHeader::BackType::Round);
  // Two fingers that leave the screen are no tap. A listener would keep the drags for itself.
  bg->onClick.Add(this, [this] {
    if (host().Clock.Now() > pinched_ + 0.5) GuiManager::Instance->Close(this);
  });
  Get<QtPinch>()->onScaleChange.Add(this, &ImageShowGui::pinch);
}

// At its own size, or as large as the screen has room for.
Task<> ImageShowGui::OnInitDataStart(Scope& opening) {
  image->overridePicture = args.Get<SharedPicture>(0);
  image->SetNativeSize();
  glm::vec2 own = image->node().Size(), room = bg->node().Size();
  if (own.x > 0 && own.y > 0)
    image->node().SetSize(own * std::min({room.x / own.x, room.y / own.y, room.x / 750}));
  moveTo(middle());
  co_await BaseGui::OnInitDataStart(opening);
}

void ImageShowGui::OnDisappearStart() {
  curScale = 1;
  image->node().SetScale(1);
  moveTo(middle());
}

// About the middle of the screen
void ImageShowGui::pinch(const PinchEvent& event) {
  pinched_ = host().Clock.Now();
  float before = curScale;
  curScale = std::clamp(before + event.deltaPinch * host().Clock.Step() * 0.4f, MinScale, MaxScale);
  image->node().SetScale(curScale);
  moveTo(middle() + (image->node().AnchoredPosition() - middle()) / before * curScale);
}

void ImageShowGui::OnDrag(const PointerEvent& event) {
  moveTo(image->node().AnchoredPosition() + event.Step);
}

// Of the whole screen: the ground reaches up beside the notch.
glm::vec2 ImageShowGui::middle() const { return bg->node().AnchoredPosition(); }

// No further than its edges
void ImageShowGui::moveTo(glm::vec2 position) {
  glm::vec2 beyond = glm::max((image->node().Size() * curScale - bg->node().Size()) / 2.0f, glm::vec2(0));
  image->node().SetAnchoredPosition(glm::clamp(position, middle() - beyond, middle() + beyond));
}

}  // namespace citywalk
