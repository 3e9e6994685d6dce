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

  // How bright it is there, from the middle in units of a page. Only while it is compared with something is
  // that at hand.
  std::uint8_t At(glm::vec2 place) const;
  Task<> Compare();
  SharedPicture Photo();  // as it is seen, with the watermark

  void OnCreate() override { Instance = this; }
  void OnLateUpdate() override;

 private:
  std::vector<SharedPicture> pictures;
  std::vector<Ref<RawImage>> strips;  // side by side, each under the one before; two are wider than the page
  Ref<Node> street, watermark;
  FIELDS(CameraSelf, Component, pictures, strips, street, watermark)
  std::map<const Picture*, SharedPicture> rough_;  // of the pictures, for At
};

}  // namespace citywalk
