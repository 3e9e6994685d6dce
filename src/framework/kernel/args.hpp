#pragma once
#include <any>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <vector>

#include "host/base/log.hpp"
#include "host/base/object.hpp"

namespace citywalk {

// One value of any kind, as commands, notifications and screens hand them on. Numbers convert into each
// other, enum values count as numbers, texts are kept as std::string and objects weakly.
class AnyValue {
 public:
  AnyValue() = default;
  AnyValue(std::nullptr_t) {}
  template <class T>
  requires(!std::is_same_v<std::remove_cvref_t<T>, AnyValue>) AnyValue(T&& value) {
    using V = std::decay_t<T>;
    if constexpr (std::is_same_v<V, bool>)
      value_ = value;
    else if constexpr (std::is_integral_v<V> || std::is_enum_v<V>)
      value_ = static_cast<long long>(value);
    else if constexpr (std::is_floating_point_v<V>)
      value_ = static_cast<double>(value);
    else if constexpr (std::is_convertible_v<V, std::string_view>)
      value_ = std::string(std::string_view(value));
    else if constexpr (std::is_convertible_v<V, const Object*>)
      value_ = AnyRef(static_cast<const Object*>(value));
    else
      value_ = std::forward<T>(value);
  }

  bool Empty() const { return !value_.has_value(); }
  // It can be read as a T; a gone object still counts as one.
  template <class T>
  bool Holds() const {
    if constexpr (std::is_pointer_v<T> && std::is_base_of_v<Object, std::remove_pointer_t<T>>) {
      auto* ref = std::any_cast<AnyRef>(&value_);
      return ref && (!ref->Target() || dynamic_cast<T>(ref->Target()));
    } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
      return std::any_cast<long long>(&value_) || std::any_cast<bool>(&value_) ||
             std::any_cast<double>(&value_);
    } else {
      return std::any_cast<T>(&value_) != nullptr;
    }
  }
  // The value as a T, or the fallback when it is none or of another kind. T* gives an object that still
  // exists.
  template <class T>
  T Get(T fallback = {}) const {
    if constexpr (std::is_pointer_v<T> && std::is_base_of_v<Object, std::remove_pointer_t<T>>) {
      auto* ref = std::any_cast<AnyRef>(&value_);
      T object = ref ? dynamic_cast<T>(ref->Target()) : nullptr;
      return object ? object : fallback;
    } else if constexpr (std::is_arithmetic_v<T> || std::is_enum_v<T>) {
      if (auto* whole = std::any_cast<long long>(&value_)) return static_cast<T>(*whole);
      if (auto* flag = std::any_cast<bool>(&value_)) return static_cast<T>(*flag);
      if (auto* real = std::any_cast<double>(&value_)) return static_cast<T>(*real);
      return fallback;
    } else {
      auto* value = std::any_cast<T>(&value_);
      return value ? *value : fallback;
    }
  }

 private:
  std::any value_;
};

// The arguments of a command, a notification or an opened screen.
class Args {
 public:
  Args() = default;
  Args(std::initializer_list<AnyValue> values) : values_(values) {}

  int Count() const { return static_cast<int>(values_.size()); }
  bool Empty() const { return values_.empty(); }
  template <class T>
  T Get(int index, T fallback = {}) const {
    if (index >= Count() || values_[index].Empty()) return fallback;
    if (!values_[index].Holds<T>())
      LogWarning("{}: argument {} is of another kind than expected", Page, index);
    return values_[index].Get<T>(std::move(fallback));
  }
  // What a page can't do without: throws when it is missing, gone or of another kind.
  template <class T>
  T Need(int index) const {
    bool there = index < Count() && values_[index].Holds<T>();
    if constexpr (std::is_pointer_v<T>) there = there && values_[index].Get<T>();
    if (!there) throw std::invalid_argument(fmt::format("{} needs its argument {}", Page, index));
    return values_[index].Get<T>();
  }
  const AnyValue& operator[](int index) const { return values_[index]; }
  void Add(AnyValue value) { values_.push_back(std::move(value)); }

  std::string Page = "a command";  // that was opened with them, for messages

 private:
  std::vector<AnyValue> values_;
};

}  // namespace citywalk
