#pragma once
#include "host/stage/component.hpp"

namespace citywalk {

// A component whose class knows all that are running, in the order in which they were switched on.
template <class T>
class OnStage : public Component {
 public:
  static const std::vector<Ref<T>>& All() { return all_; }

  void OnEnable() override { all_.emplace_back(static_cast<T&>(*this)); }
  void OnDisable() override { std::erase(all_, Ref<T>(static_cast<T&>(*this))); }

 private:
  inline static std::vector<Ref<T>> all_;
};

}  // namespace citywalk
