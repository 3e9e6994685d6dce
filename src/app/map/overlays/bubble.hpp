#pragma once
#include "host/data/fields.hpp"
#include "host/stage/component.hpp"
#include "host/text/label.hpp"

namespace citywalk {

// The copy of a marker's bubble that the map shows while it is too small for markers.
class Map1Bubble : public Component {
 public:
  void SetBubble(const std::string& text, const std::string& position);  // "x,y" on the map's first level

  Ref<Node> goTip;
  Ref<Label> tipsText;

 private:
  FIELDS(Map1Bubble, Component, goTip, tipsText)
};

// What a marker of the route says. It pulses until it is stopped or its marker goes.
class Bubble : public Component {
 public:
  void SetBubble(const std::string& text, const std::string& position);
  void StopBubbleAni();  // and nothing is said any more

  // Shown only where there is room for it, seen from the marker, and from the map's middle on the level
  // without markers
  using Room = std::function<bool(const Rect& place)>;
  bool Say(const Room& room) const;  // false when it has to be silent
  void SayOnOverview(const Room& room) const;
  const Ref<Map1Bubble>& OnOverview() const { return map1_; }

 private:
  Task<> pulse();

  Ref<Node> goTip, map1Bubble;  // what pulses, the copy's original
  Ref<Label> tipsText;
  FIELDS(Bubble, Component, goTip, map1Bubble, tipsText)
  Ref<Map1Bubble> map1_;
  Task<> goAni_;
};

}  // namespace citywalk
