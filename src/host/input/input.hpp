#pragma once
#include <functional>
#include <map>
#include <vector>

#include "host/base/event.hpp"
#include "host/input/pointer.hpp"

namespace citywalk {

// One step of two fingers, or of the wheel.
struct PinchEvent {
  glm::vec2 Fingers[2];
  float deltaPinch;  // change of their distance
};

// Fingers, mouse and keyboard. Windows, journeys and tests feed the same methods; everything is handled at
// the start of the next frame, in its order. Points are canvas coordinates.
class Input {
 public:
  static constexpr float kDragStart = 10;  // how far a finger goes before it drags

  // What happened
  void Press(int finger, glm::vec2 at, PointerButton button = PointerButton::Left);
  void Move(int finger, glm::vec2 at);
  void Release(int finger, glm::vec2 at);
  void Wheel(glm::vec2 at, glm::vec2 notches);
  void KeyDown(KeyEvent key);
  void KeyUp(KeyEvent key);
  void Type(std::string text);
  void Compose(std::string text, int caret);

  // The system has taken the fingers away: they are lifted without a click.
  void Cancel();
  // A component that ends or is switched off under a dragging finger: its drag ends there, without a click.
  void Lose(Component& component);

  // A tap that the app makes itself: what a finger on this node would do, whatever covers it.
  void Tap(Node& node);

  // In this frame: the primary pointer (first finger or left mouse button), the fingers on the screen in the
  // order in which they came, and the back key
  bool WentDown() const { return primary_.WentDown; }
  bool Held() const { return primary_.Held; }
  bool WentUp() const { return primary_.WentUp; }
  glm::vec2 Position() const { return primary_.Position; }
  glm::vec2 PressPosition() const { return primary_.PressPosition; }
  Node* PressNode() const { return primary_.PressNode; }  // the topmost element where it went down
  std::vector<glm::vec2> Fingers() const;
  bool BackWentDown() const { return back_.WentDown; }
  bool BackWentUp() const { return back_.WentUp; }

  // What is seen at a point and takes taps, frontmost first
  Node* NodeAt(glm::vec2 point) const;
  std::vector<Node*> NodesAt(glm::vec2 point) const;

  // The selected node gets the keyboard
  Node* Selected() const { return selected_; }
  void Select(Node* node);
  // Where text is being written: turns the input method on and puts its window there.
  void ShowKeyboard(Rect caret) { caret_ = caret; }
  void HideKeyboard() { caret_.reset(); }
  const std::optional<Rect>& Keyboard() const { return caret_; }

  // Gestures of two fingers, wherever they are
  Event<const PinchEvent&> Pinched;
  Event<> PinchEnded, TwistEnded;

  // Of two quick taps the second was meant for what was there at the first. So what has come to the place of
  // the last tap takes no click in its first moment; a drag ends that.
  bool Meant(glm::vec2 at);                    // a tap there would count now
  bool PressMeant(double since) const;         // the last press, for what any touch ends, shown since then
  void Renew(const Node& filled);              // as if it had just come, with all its buttons
  std::function<bool(const Node&)> LeadsBack;  // the app's back buttons take one tap after the other

  // What runs right now was set off by a finger or a key.
  bool Handling() const { return handling_; }

  void Frame();  // by the host

 private:
  struct Happening {
    std::function<void()> Run;
    std::optional<int> Moved;  // the finger, so that only its last place counts
  };
  struct Pointer {
    PointerEvent Event;
    Ref<Node> Press, Drag;  // whose handlers follow it
    bool Down = false, Dragging = false, Click = false;
  };
  struct State {
    bool WentDown = false, Held = false, WentUp = false;
    glm::vec2 Position{0}, PressPosition{0};
    Ref<Node> PressNode;
    bool Again = false;  // pressed where the last tap was
    double Since = 0;
  };
  struct Pair {  // two fingers, or the wheel
    bool Held = false, Pinching = false, Twisting = false;
    glm::vec2 First{0}, Second{0};
    float Distance = 0, Angle = 0;  // when they came together
  };

  struct Neighbour {
    Ref<Node> Taker;
    double Since, Came = Since;
    Node* taker() const { return Taker; }
  };

  void press(int finger, glm::vec2 at, PointerButton button);
  void move(int finger, glm::vec2 at);
  void release(int finger, glm::vec2 at);
  void wheel(glm::vec2 at, glm::vec2 notches);
  void keyDown(KeyEvent key);
  void keyUp(KeyEvent key);
  void goTo(Pointer& pointer, glm::vec2 at, Node* node);
  void startDrag(Pointer& pointer);
  bool again(glm::vec2 at) const;  // at the last tap's place
  void remember(glm::vec2 at, Node* taker);
  void followNeighbours();
  double since(Node& taker);
  void followPair();
  void endPair();
  void followWheel();

  std::vector<Happening> happened_;
  bool handling_ = false;
  std::map<int, Pointer> pointers_;
  std::vector<int> fingers_;
  int primary_finger_ = 0;
  State primary_, back_;
  Ref<Node> selected_;
  std::optional<Rect> caret_;
  std::optional<glm::vec2> last_tap_;
  bool went_back_ = false;             // with it
  std::vector<Neighbour> neighbours_;  // of its place
  Pair pair_;
  PinchEvent zoom_{};  // what the wheel still has to give
};

}  // namespace citywalk
