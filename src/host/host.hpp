#pragma once
#include <filesystem>
#include <memory>

#include "host/base/clock.hpp"
#include "host/base/event.hpp"
#include "host/base/random.hpp"
#include "host/data/preferences.hpp"
#include "host/stage/node.hpp"
#include "host/tasks/arrivals.hpp"
#include "host/tasks/waits.hpp"

namespace citywalk {

class Device;
class Http;
class Input;
class Screen;
class Tweens;
class Workers;

// The engine under the app: owns the stage and runs its frames. One exists at a time; host() is it.
class Host : public Object {
 public:
  Host();
  ~Host() override;

  // One frame, in fixed order: input, replies, waits, animations, frame steps, layout, drawing, end of frame.
  void Frame(double seconds);
  // Starts what is new and lays out, so that a capture in the middle of a frame shows what the frame will.
  void Settle();

  void Pause(bool paused);
  void Quit();  // the running frame is finished first
  bool Quitting() const { return quitting_; }

  // The first active node of this name or path ("Canvas", "_MainRoot/Canvas/UIRoot").
  Node* Find(std::string_view path) const;

  Node& Root;
  citywalk::Clock Clock;
  citywalk::Waits Waits;
  citywalk::Random Random;
  citywalk::Tweens& Tweens;
  citywalk::Input& Input;
  citywalk::Screen& Screen;
  citywalk::Arrivals Arrivals;
  citywalk::Http& Http;
  citywalk::Device& Device;
  citywalk::Workers& Workers;

  // Where the app keeps its files. Without one the preferences live in memory only.
  std::filesystem::path DataFolder;
  std::filesystem::path AssetsFolder;  // what the app was delivered with, read only
  citywalk::Preferences& Preferences();

 private:
  friend class Node;
  friend class Component;
  friend Scope& HostScope();
  void startNew();
  void runSteps(Link& steps, void (Component::*step)());
  void bury();

  struct Parts;
  explicit Host(std::unique_ptr<Parts> parts);
  std::unique_ptr<Parts> parts_;
  Scope tasks_;
  Link starts_, updates_, late_updates_, frame_ends_;
  std::vector<Ref<Node>> ending_;                // destroyed at the end of this frame
  std::vector<std::unique_ptr<Object>> buried_;  // destroyed already, but perhaps still on the stack
  bool quitting_ = false;
};

Host& host();

}  // namespace citywalk
