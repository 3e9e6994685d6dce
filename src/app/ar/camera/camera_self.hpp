#pragma once
#include "host/drawing/raw_image.hpp"
#include "host/tasks/task.hpp"

namespace citywalk {

// What the phone's camera sees, behind what the AR camera adds to it. Here it is a street that passes by as
// the phone turns. Both together are this component's node.
class CameraSelf : public Component {
 public:
  inline static Ref<CameraSelf> Instance;

  void StartCamera();
  void StopCamera();

  // How bright the points of a square in the middle are, from its upper left, `step` units of a page apart.
  // Only while it is compared with something are they at hand.
  std::vector<std::uint8_t> Greys(int side, float step) const;
  Task<> Compare();
  SharedPicture Photo();  // as it is seen, with the watermark

  void OnCreate() override { Instance = this; }
  void OnLateUpdate() override;

 private:
  std::vector<SharedPicture> pictures;
  std::vector<Ref<RawImage>> strips;  // side by side, each under the one before; two are wider than the page
  Ref<Node> street, watermark;
  FIELDS(CameraSelf, Component, pictures, strips, street, watermark)
  std::map<const Picture*, SharedPicture> rough_;  // of the pictures, for Greys
};

}  // namespace citywalk
