#include "app/ar/scene/display_date.hpp"

#include "framework/text/date_utils.hpp"
#include "host/host.hpp"
#include "host/stage/tween.hpp"

namespace citywalk {
HOST_COMPONENT(DisplayDate);

bool DisplayDate::IsYear(const std::string& bri_date) {
  return bri_date.size() >= 4 && std::all_of(bri_date.begin(), bri_date.begin() + 4, isdigit);
}

void DisplayDate::SetYearSprites() {
  std::string year = DateUtils::Text(host().Clock.Today(), "yyyy");
  for (int i = 0; i < std::ssize(diaplayDateNums); ++i) diaplayDateNums[i]->SetText(year.substr(i, 1));
}

void DisplayDate::OnDisplayNum(int order, char digit) {
  Label& label = *diaplayDateNums.at(order);
  label.SetText(std::string(1, digit));
  label.node().SetAlpha(0);
  label.node().SetScale(1.6f);
  FadeTo(label.node(), 1, 0.3f);
  ScaleTo(label.node(), 1, 0.3f).SetEase(Ease::OutQuad);
}

}  // namespace citywalk
