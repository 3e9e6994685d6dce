#pragma once
#include "host/text/label.hpp"

namespace citywalk {

enum class UnderLineType { Bottom = 0, Center = 1 };
BOOST_DESCRIBE_ENUM(UnderLineType, Bottom, Center)

// Underlines a label, or strikes it through, and can make it a button.
class UnderLine : public Component {
 public:
  void CreateLink(Label* text, Callback<> onClickBtn = {});

  Ref<Label> linkText;
  UnderLineType underLineType = UnderLineType::Bottom;
  bool autoLink = true;
  FIELDS(UnderLine, Component, linkText, underLineType, autoLink)

  void OnStart() override;
};

// Stretches a line's picture to the width of a link.
class ImageUnderLine : public Component {
 public:
  void SetURLUnderLine(int type);

  Ref<Node> URL, Line_Image;
  int Type = 1;
  FIELDS(ImageUnderLine, Component, URL, Line_Image, Type)

  void OnCreate() override { SetURLUnderLine(Type); }
};

}  // namespace citywalk
