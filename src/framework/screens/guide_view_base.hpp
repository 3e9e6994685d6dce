#pragma once
#include "framework/screens/base_component.hpp"
#include "records/guide_type.hpp"

namespace citywalk {

// Base of the newcomer guides' views, which GuideGui hosts.
class GuideViewBase : public BaseComponent {
 public:
  citywalk::GuideType GuideType{};
  FIELDS(GuideViewBase, BaseComponent, GuideType)

  virtual void InitGuide(const Args& data) {}
  virtual void ShowGuide(const Args& data);
  virtual void CloseGuide();
  virtual void ResetGuide() {}
  void OnUpdate() override;

 protected:
  // Leaves the control bright that a step explains, and sets the step's note beside it.
  void pointAt(Node& step, Node* control);

 private:
  Ref<Node> step_, control_;
};

}  // namespace citywalk
