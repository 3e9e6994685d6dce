#include "framework/feedback/loding_tip.hpp"

namespace citywalk {
HOST_COMPONENT(LodingTip);

void LodingTip::Show(const std::string& message, bool state) {
  if (textDetail) textDetail->SetText(message);
  node().SetActive(state);
}

}  // namespace citywalk
