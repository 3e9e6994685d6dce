#pragma once
#include "host/event.hpp"
#include "host/node.hpp"
#include "host/task.hpp"

namespace citywalk {

// For callers that give a callback instead of waiting. A new node that couldn't be made isn't handed over.
template <class T>
Task<> HandOver(Task<T> loading, Callback<T> callback) {
  T loaded = co_await std::move(loading);
  if constexpr (std::is_same_v<T, Ref<Node>>)
    if (!loaded) co_return;
  callback(std::move(loaded));
}

}  // namespace citywalk
