#pragma once
#include "assets/texture_2d_cache_tools.hpp"
#include "framework/screens/base_component.hpp"

namespace citywalk {

// Slides in over the footer while a guide speaks, with a button that stops them.
class IntelligentVoiceSelect : public BaseComponent {
 public:
  inline static Ref<IntelligentVoiceSelect> Instance;

  void ShowAudioPanelJudge();  // the bar with captions, or the short one

  Texture2DCacheTools::Names CachedTextures;  // of the pages at a station
  void CleanTexture() { Texture2DCacheTools::CleanTexture(CachedTextures); }

  void OnCreate() override;
  void OnUpdate() override;

 private:
  void audioPlaying(const Args& args);
  void showHead(const std::string& image);
  void slide(bool in);

  Ref<Node> closeAudioBtn, closeAudioBtnNoCaption;  // with captions, and without
  Ref<Node> closeBtn, closeBtnNoC;
  std::vector<Ref<Image>> headImg;
  std::vector<Ref<Node>> iconImg;  // while nobody's head is known
  FIELDS(IntelligentVoiceSelect, BaseComponent, closeAudioBtn, closeAudioBtnNoCaption, closeBtn, closeBtnNoC,
         headImg, iconImg)

  Scope speaking_{*this};
  bool shown_ = false;
};

}  // namespace citywalk
