#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <typeinfo>

#include "host/data/fields.hpp"

namespace citywalk {

enum class JsonForm { Compact, Indented };

// Reads as much as it can: unknown keys are ignored, missing ones keep the field's initial value, null
// clears, what can't be read is logged and left out. Nothing comes of a broken text or of "null".
template <class T>
std::optional<T> FromJson(std::string_view text);

// Fields in the order of their description; what is absent as null.
template <class T>
std::string ToJson(const T& value, JsonForm form = JsonForm::Compact);

// A value of any shape, kept as its JSON text. An object's members come in their order by
// FromJson<OrderedMap<std::string, JsonValue>>(value.Text()).
class JsonValue {
 public:
  JsonValue() = default;
  explicit JsonValue(std::string text) : text_(std::move(text)) {}
  template <class T>
  static JsonValue Of(const T& value) {
    return JsonValue(ToJson(value));
  }

  explicit operator bool() const { return !text_.empty(); }  // neither absent nor null
  const std::string& Text() const { return text_; }
  template <class T>
  std::optional<T> As() const {
    return text_.empty() ? std::nullopt : FromJson<T>(text_);
  }
  bool operator==(const JsonValue&) const = default;

 private:
  std::string text_;
};

bool ReadJson(std::string_view text, const FieldType& type, void* value, const std::type_info& name);
std::string WriteJson(const FieldType& type, const void* value, JsonForm form);

template <class T>
std::optional<T> FromJson(std::string_view text) {
  std::optional<T> value(std::in_place);
  if (!ReadJson(text, kFieldType<T>, &*value, typeid(T))) value.reset();
  return value;
}

template <class T>
std::string ToJson(const T& value, JsonForm form) {
  return WriteJson(kFieldType<T>, &value, form);
}

}  // namespace citywalk
