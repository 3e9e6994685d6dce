#pragma once
#include "framework/feedback/net_error_gui.hpp"
#include "framework/screens/base_component.hpp"
#include "host/data/fields.hpp"

namespace citywalk {

// Asks the server for a sign of life and tells the app. The dialog for a dead line hangs in a field of it.
class CheckNetwork : public BaseComponent {
 public:
  inline static Ref<CheckNetwork> Instance;

  Task<> Check();
  Task<> ReCheck();  // lets waiting requests go on
  bool Offline() const { return NetErrorGui && NetErrorGui->Offline; }
  double AnswerLost = -1;  // when a change last got none: what was shown by then may not be so any more

  void Loaded() override;

  Ref<citywalk::NetErrorGui> NetErrorGui;
  FIELDS(CheckNetwork, BaseComponent, NetErrorGui)

 private:
  void tell(bool ok, bool again);
};

}  // namespace citywalk
