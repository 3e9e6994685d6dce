#include "framework/screens/safe_area_panel.hpp"

#include "framework/screens/screen_manager.hpp"
#include "host/device/device.hpp"
#include "host/drawing/image.hpp"
#include "host/drawing/mask.hpp"
#include "host/layout/fitters.hpp"

namespace citywalk {
HOST_COMPONENT(SafeAreaPanel);
HOST_COMPONENT(BelowNotch);

void SafeAreaPanel::ApplySafeAreaByAndroid() {
  TopLineMagin = SafeAreaUtils::GetExtraBarHeight();
  BottomLineMagin = 0;
}

void SafeAreaPanel::ApplySafeAreaByIphone() {
  TopLineMagin = 34;
  BottomLineMagin = 0;
}

namespace {

bool ReachesUp(const Node& node) {
  return node.AnchorMin().y == 0 && node.AnchorMax().y == 1 && node.OffsetMax().y == 0;
}

// Perhaps with the picture that fills it
bool IsGround(const Node& node) {
  return node.Get<Graphic>() &&
         std::ranges::all_of(node.Children(), [](auto& each) { return each->template Get<AspectFitter>(); });
}

void RaiseBelow(Node& node, float by) {
  for (auto& child : node.Children()) {
    if (!ReachesUp(*child)) continue;
    if (IsGround(*child))
      child->SetOffsets(child->OffsetMin(), child->OffsetMax() + glm::vec2(0, by));
    else if (!child->Get<Mask>())
      RaiseBelow(*child, by);
  }
}

}  // namespace

void SafeAreaPanel::RaiseGrounds(Node& page) {
  if (TopLineMagin <= 0) return;
  RaiseBelow(page, TopLineMagin);
  auto* ground = page.Get<Image>();
  if (!ground) return;
  Node& above = page.Add("Notch");
  above.Add<Image>().color = ground->color;
  above.SetFirst();  // behind what reaches up itself
  above.SetAnchors({0, 1}, {1, 1});
  above.SetSizeDelta({0, 0});
  above.PinToEdge(Node::Edge::Top, -TopLineMagin, TopLineMagin);
}

void BelowNotch::OnCreate() {
  node().SetAnchoredPosition(node().AnchoredPosition() - glm::vec2(0, SafeAreaUtils::GetExtraBarHeight()));
}

Rect SafeAreaUtils::Get() { return ScreenManager::ScreenRect(); }

// "Google Pixel" in full; of the others every variant has the notch.
bool SafeAreaUtils::IsAndroidx() {
  const std::string& model = host().Device.Answers.Model;
  if (model == "Google Pixel") return true;
  constexpr const char* kNotched[] = {"MHA-AL00", "ALP-AL00", "BND-AL10",
                                      "LND-AL30", "PBAT00",   "Redmi Note 5"};
  return std::ranges::any_of(kNotched, [&](const char* part) { return model.find(part) != model.npos; });
}

}  // namespace citywalk
