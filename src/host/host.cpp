#include "host/host.hpp"

#ifdef __GLIBC__
#include <malloc.h>
#endif

#include "host/base/log.hpp"
#include "host/device/device.hpp"
#include "host/drawing/screen.hpp"
#include "host/input/input.hpp"
#include "host/layout/arranger.hpp"
#include "host/net/http.hpp"
#include "host/stage/tween.hpp"
#include "host/tasks/workers.hpp"

namespace citywalk {
namespace {
Host* running = nullptr;

// One heap for all threads, which keeps what is freed for the next picture: memory that comes anew from the
// system costs several times as much as writing to it. Only what was written to takes memory, so the room
// ahead costs nothing.
void KeepHeap() {
#ifdef __GLIBC__
  mallopt(M_ARENA_MAX, 1);
  mallopt(M_MMAP_THRESHOLD, 32 << 20);
  mallopt(M_TRIM_THRESHOLD, 256 << 20);
  mallopt(M_TOP_PAD, 192 << 20);
#endif
}

// Phones end the largest of the apps that nobody sees.
void ShrinkHeap() {
#ifdef __GLIBC__
  malloc_trim(0);
#endif
}

}  // namespace

Host& host() { return *running; }
Scope& HostScope() { return host().tasks_; }

struct Host::Parts {
  Node root{"Root"};
  citywalk::Tweens tweens;
  citywalk::Input input;
  citywalk::Screen screen{root};
  citywalk::Http http;
  citywalk::Device device;
  citywalk::Workers workers;
  std::optional<citywalk::Preferences> preferences;
};

Host::Host() : Host(std::make_unique<Parts>()) {}

Host::Host(std::unique_ptr<Parts> parts)
    : Root(parts->root),
      Tweens(parts->tweens),
      Input(parts->input),
      Screen(parts->screen),
      Http(parts->http),
      Device(parts->device),
      Workers(parts->workers),
      parts_(std::move(parts)) {
  running = this;
  KeepHeap();
  Arrivals.Add(Http);
  Arrivals.Add(Device.Messages);
  Arrivals.Add(Workers);
  Root.root_ = true;
  Root.SetSizeDelta({750, 1334});
  Root.switchOn();
}

Host::~Host() {
  for (auto* component : Root.GetBelow<Component>())
    Guard(component->Type().Name, [&] { component->OnQuit(); });
  Root.end();
  tasks_.Close();
  TaskState::WakeCancelled();
  bury();
  parts_.reset();
  running = nullptr;
}

Preferences& Host::Preferences() {
  auto& store = parts_->preferences;
  if (!store) store.emplace(DataFolder.empty() ? DataFolder : DataFolder / "preferences.json");
  return *store;
}

void Host::Frame(double seconds) {
  Clock.Advance(seconds);
  Input.Frame();
  Arrivals.Receive();
  TaskState::WakeCancelled();
  Waits.WakeFrame(Clock.Now());
  Tweens.Advance(Clock.Step());
  startNew();
  runSteps(updates_, &Component::OnUpdate);
  startNew();
  runSteps(late_updates_, &Component::OnLateUpdate);
  Settle();
  Screen.Draw();
  runSteps(frame_ends_, &Component::OnFrameEnd);
  Waits.WakeFrameEnd();
  bury();
}

void Host::Settle() {
  startNew();
  LayOutNow(Root);
}

// What a start step adds is started in the same frame.
void Host::startNew() {
  while (!starts_.Alone()) {
    Component& component = *static_cast<Component::Step&>(*starts_.next).component;
    component.start_.Leave();
    component.started_ = true;
    Guard(component.Type().Name, [&] { component.OnStart(); });
  }
}

// The cursor keeps the place while steps join and leave the ring.
void Host::runSteps(Link& steps, void (Component::*step)()) {
  Link cursor;
  for (Link* at = steps.next; at != &steps; at = cursor.next) {
    cursor.Leave();
    cursor.previous = at;
    cursor.next = at->next;
    at->next = cursor.next->previous = &cursor;
    Component& component = *static_cast<Component::Step*>(at)->component;
    Guard(component.Type().Name, [&] { (component.*step)(); });
  }
}

void Host::bury() {
  for (auto& node : std::exchange(ending_, {}))
    if (node) node->DestroyNow();
  buried_.clear();
}

void Host::Pause(bool paused) {
  if (paused) Input.Cancel();
  for (auto* component : Root.GetBelow<Component>())
    if (component->created_) Guard(component->Type().Name, [&] { component->OnPause(paused); });
  if (paused) ShrinkHeap();
}

void Host::Quit() { quitting_ = true; }

Node* Host::Find(std::string_view path) const {
  std::string_view first = path.substr(0, path.find('/'));
  auto look = [&](auto& self, const Node& node) -> Node* {
    for (auto& child : node.Children()) {
      if (!child->ActiveInTree()) continue;
      if (child->Name() == first) {
        Node* found = first.size() == path.size() ? child.get() : child->Find(path.substr(first.size() + 1));
        if (found && found->ActiveInTree()) return found;
      }
      if (Node* found = self(self, *child)) return found;
    }
    return nullptr;
  };
  return look(look, Root);
}

}  // namespace citywalk
