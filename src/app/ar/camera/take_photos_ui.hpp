#pragma once
#include "app/ar/camera/identify_figure_helper.hpp"
#include "framework/screens/base_component.hpp"
#include "host/tasks/task.hpp"

namespace citywalk {

// A task that a photo solves: the shutter, the photo, and what to do with it.
class TakePhotosUI : public BaseComponent {
 public:
  void Begin(std::uint64_t reference);
  Callback<const std::string&> Judged;  // what is said of the photo in hand; empty when there is none
  Callback<> Solved;                    // the visitor has a photo that matches and is done with it

  void OnCreate() override;

 private:
  void shoot();
  Task<> save();
  Task<> animSave();
  void done();
  void review(bool reviewing);

  Ref<Node> shutter, aim, saveGroup, frame, saveBtn, backBtn;
  Ref<RawImage> photo;
  FIELDS(TakePhotosUI, BaseComponent, shutter, aim, saveGroup, frame, saveBtn, backBtn, photo)
  std::uint64_t reference_ = 0;
  bool isSuccess_ = false;  // of the photo in hand
};

// Into the phone's album, whose owner is asked first and told how it ended.
Task<bool> KeepPhoto(SharedPicture photo);

}  // namespace citywalk
