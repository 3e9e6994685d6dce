#pragma once

namespace citywalk {

// Pages take no taps while one of these exists. What asks for an answer, like a popup or the offline dialog,
// lies over it.
class TouchMask {
 public:
  TouchMask() { change(1); }
  TouchMask(const TouchMask&) = delete;
  TouchMask& operator=(const TouchMask&) = delete;
  ~TouchMask() { change(-1); }

 private:
  static void change(int by);
};

}  // namespace citywalk
