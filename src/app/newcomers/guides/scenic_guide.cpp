#include "app/newcomers/guides/scenic_guide.hpp"

#include "framework/screens/on_tap.hpp"

namespace citywalk {
HOST_COMPONENT(ScenicGuide);
HOST_COMPONENT(GuideBtnItem);

void ScenicGuide::OnCreate() {
  OnTap(*this, *guide1, {this, [this] { node().SetActive(false); }});
}

}  // namespace citywalk
