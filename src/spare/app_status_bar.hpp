#pragma once
#include "host/stage/component.hpp"

namespace citywalk {

// How the phone's status bar looks from now on; stands in a scene.
class AppStatusBar : public Component {
 public:
  enum class States { Unknown, Visible, VisibleOverContent, TranslucentOverContent, Hidden };
  BOOST_DESCRIBE_NESTED_ENUM(States, Unknown, Visible, VisibleOverContent, TranslucentOverContent, Hidden)
  States states = States::Visible;
  bool statusBar = true;  // false: dimmed, which leaves nothing to be seen of it
  FIELDS(AppStatusBar, Component, states, statusBar)

  void OnCreate() override;
};

}  // namespace citywalk
