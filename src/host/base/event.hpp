#pragma once
#include <algorithm>
#include <cstring>
#include <functional>
#include <vector>

#include "host/base/object.hpp"

namespace citywalk {

// A call that knows its owner: it does nothing once the owner is gone, and two callbacks to the same method
// of the same owner are equal. A lambda equals only copies of itself.
template <class... A>
class Callback {
 public:
  Callback() = default;
  template <class Owner, class T, class R>
  Callback(Owner* owner, R (T::*method)(A...))
      : owner_(owner), call_([owner, method](A... a) { (owner->*method)(std::forward<A>(a)...); }) {
    static_assert(sizeof(method) <= sizeof(identity_));
    std::memcpy(identity_, &method, sizeof(method));
  }
  // A method that ignores what the event tells.
  template <class Owner, class T, class R>
  requires(sizeof...(A) > 0) Callback(Owner* owner, R (T::*method)())
      : owner_(owner), call_([owner, method](A...) { (owner->*method)(); }) {
    static_assert(sizeof(method) <= sizeof(identity_));
    std::memcpy(identity_, &method, sizeof(method));
  }
  template <class F>
  requires std::is_invocable_v<F, A...> Callback(Object* owner, F call)
      : owner_(owner), call_(std::move(call)) {
    NameLambda();
  }
  // Without an owner: lives as long as whoever holds it.
  template <class F>
  requires(std::is_invocable_v<F, A...> && !std::is_base_of_v<Callback, std::remove_cvref_t<F>>)
      Callback(F call)
      : call_(std::move(call)) {
    NameLambda();
  }

  void operator()(A... a) const {
    if (!*this) return;
    auto call = call_;  // the handler may replace or drop this callback
    call(std::forward<A>(a)...);
  }
  explicit operator bool() const { return call_ && !owner_.Expired(); }
  bool Expired() const { return owner_.Expired(); }
  Object* Owner() const { return owner_.Target(); }

  friend bool operator==(const Callback& a, const Callback& b) {
    return a.owner_.Target() == b.owner_.Target() && std::equal(a.identity_, a.identity_ + 2, b.identity_);
  }

 private:
  void NameLambda() {
    static std::uintptr_t lambdas = 0;
    identity_[0] = ++lambdas;
    identity_[1] = ~std::uintptr_t{0};
  }
  AnyRef owner_;
  std::uintptr_t identity_[2] = {};
  std::function<void(A...)> call_;
};

// Several callbacks, called in the order in which they were added. Handlers may add and remove while it
// fires: the round goes over a copy.
template <class... A>
class Event {
 public:
  void Add(Callback<A...> callback) { callbacks_.push_back(std::move(callback)); }
  template <class Owner, class Method>
  void Add(Owner* owner, Method method) {
    Add(Callback<A...>(owner, method));
  }
  void Remove(const Callback<A...>& callback) { std::erase(callbacks_, callback); }
  template <class Owner, class Method>
  void Remove(Owner* owner, Method method) {
    Remove(Callback<A...>(owner, method));
  }
  void RemoveOwner(const Object* owner) {
    std::erase_if(callbacks_, [&](auto& each) { return each.Owner() == owner; });
  }
  void Clear() { callbacks_.clear(); }
  bool Empty() const { return callbacks_.empty(); }
  bool Has(const Callback<A...>& callback) const {
    return std::find(callbacks_.begin(), callbacks_.end(), callback) != callbacks_.end();
  }

  void operator()(A... a) {
    if (callbacks_.empty()) return;
    std::erase_if(callbacks_, [](auto& each) { return each.Expired(); });
    auto round = callbacks_;
    for (auto& each : round) each(a...);
  }

 private:
  std::vector<Callback<A...>> callbacks_;
};

}  // namespace citywalk
