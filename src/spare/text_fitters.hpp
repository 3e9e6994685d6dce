#pragma once
#include "host/text/label.hpp"

namespace citywalk {

// A frame as wide as its text.
class LableTextFitter : public Component {
 public:
  void SetTextContent(const std::string& text);

  Ref<Label> LableText;
  Ref<Node> FitRect;
  float LeftInterval = 15, RightInterval = 15;
  FIELDS(LableTextFitter, Component, LableText, FitRect, LeftInterval, RightInterval)

  void OnCreate() override;
};

// As wide as a label's text, whatever becomes of it.
class TextFitterByImageWidth : public Component {
 public:
  void FitterText();

  Ref<Label> fitterText;
  float intervalWidth = 0;  // on both sides
  FIELDS(TextFitterByImageWidth, Component, fitterText, intervalWidth)

  void OnCreate() override { FitterText(); }
  void OnUpdate() override { FitterText(); }
};

// A ground that follows the width of its text.
class TextBgFitter : public Component {
 public:
  Ref<Node> BgRect, TextRect;
  float Delt = 0;  // on each side
  FIELDS(TextBgFitter, Component, BgRect, TextRect, Delt)

  void OnEnable() override { lastContentLenght_ = 0; }
  void OnUpdate() override;

 private:
  float lastContentLenght_ = 0;
};

}  // namespace citywalk
