#pragma once
#include <functional>
#include <string>

#include "host/tasks/task.hpp"

namespace citywalk {

// What the feedback layer does to the main screen. The app fills it at start.
struct MainScreen {
  std::function<void(bool shown)> ShowRoots = [](bool) {};  // the map's and the user interface's
  std::function<void()> OpenMessages = [] {};               // the online customer service
  std::function<void()> CleanVoices = [] {};                // lets go of the pictures of the voice selector
  std::function<Task<std::string>()> ServicePhone;
};

inline MainScreen& mainScreen() {
  static MainScreen app;
  return app;
}

}  // namespace citywalk
