#include "app/newcomers/guides/playing_method_guide.hpp"

#include "app/newcomers/walk/tutorial.hpp"
#include "app/town/guide_ctrl.hpp"
#include "framework/screens/gui_manager.hpp"
#include "framework/screens/on_tap.hpp"
#include "framework/settings/setting_service.hpp"

namespace citywalk {
HOST_COMPONENT(PlayingMethodGuide);

void PlayingMethodGuide::InitGuide(const Args&) {
  OnTap(*this, *GuideView1, {this, [this] {
                               packageView->SetActive(true);
                               show(2);
                             }});
  OnTap(*this, *GuideView2, {this, [this] { scrollTo(contents, 1, 3); }});
  OnTap(*this, *GuideView3, {this, [this] { scrollTo(comments, 1.5f, 4); }});
  OnTap(*this, *GuideView4, {this, &PlayingMethodGuide::finish});
  OnTap(*this, *JumpBtn, {this, &PlayingMethodGuide::CloseGuide});
  OnTap(*this, *CloseBtn, {this, [this] { closeView->Open(); }});
  // Whoever ends it isn't led into the next one.
  closeView->EnsureCloseOnClick = {this, [this] {
                                     GuideCtrl::Instance->NoviceGuide = true;
                                     CloseGuide();
                                   }};
}

// Without a package there is nothing to begin with on the home of tours.
void PlayingMethodGuide::SetData(const Args& data) {
  GuideViewBase::SetData(data);
  ResetGuide();
  GuideCtrl& guides = *GuideCtrl::Instance;
  CloseBtn->SetActive(!guides.NoviceGuide);
  packageView->SetActive(!guides.packageItemGuideTs);
  show(guides.packageItemGuideTs ? 1 : 2);
}

void PlayingMethodGuide::show(int step) {
  int number = 1;
  for (auto& view : {GuideView1, GuideView2, GuideView3, GuideView4}) view->SetActive(number++ == step);
}

void PlayingMethodGuide::scrollTo(float height, float seconds, int step) {
  show(0);
  ClickShield->SetActive(true);
  scrolling_ =
      AnchorYTo(*introPanel, height, seconds).SetEase(Ease::InOutSine).OnComplete({this, [this, step] {
                                                                                     ClickShield->SetActive(
                                                                                         false);
                                                                                     show(step);
                                                                                   }});
}

void PlayingMethodGuide::finish() {
  SettingService::Instance->SetGuideComplete(GuideType);
  CloseGuide();
}

void PlayingMethodGuide::ResetGuide() {
  scrolling_.Kill();
  show(0);
  introPanel->SetAnchoredPosition({0, 0});
  for (auto& view : {packageView, ClickShield}) view->SetActive(false);
}

// Back to the newcomer's experience if it's part of that, else on to the map for whoever doesn't know it.
void PlayingMethodGuide::CloseGuide() {
  ResetGuide();
  GuideViewBase::CloseGuide();
  if (std::exchange(GuideCtrl::Instance->NoviceGuide, false))
    GuiManager::Instance->Open("NoviceExperienceGui");
  else if (!SettingService::Instance->IsGuideComplete(citywalk::GuideType::Map))
    Tutorial::Begin(citywalk::GuideType::Map);
}

}  // namespace citywalk
