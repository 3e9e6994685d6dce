#pragma once
#include "host/base/event.hpp"
#include "host/stage/component.hpp"

namespace citywalk {

template <class T>
Task<> HandOver(Scope& owner, Task<T> loading, Callback<T> callback) {
  T loaded = co_await std::move(loading);
  if constexpr (std::is_same_v<T, Ref<Node>>)
    if (!loaded) co_return;
  callback(std::move(loaded));
}

// For callers that give a callback instead of waiting. The wait ends with the callback's owner, so that
// nothing is asked for any longer. A new node that couldn't be made isn't handed over.
template <class T>
void HandOver(Task<T> loading, Callback<T> callback) {
  auto* owner = dynamic_cast<Component*>(callback.Owner());
  HandOver(owner ? owner->Tasks() : HostScope(), std::move(loading), std::move(callback));
}

}  // namespace citywalk
