#pragma once
#include <boost/describe.hpp>
#include <chrono>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "host/base/object.hpp"

// Stands in a component class and names the fields that layouts set and copies keep. `Base` is the class that
// it derives from. Records are described by BOOST_DESCRIBE_STRUCT.
#define FIELDS(T, Base, ...)                             \
  BOOST_DESCRIBE_CLASS(T, (Base), (__VA_ARGS__), (), ()) \
  [[maybe_unused]] friend std::type_identity<T> NearestDescribed(T*) { return {}; }

namespace citywalk {

struct FieldType;

// One line of the table that JSON, layouts and copies read.
struct Field {
  std::string_view Name;
  std::ptrdiff_t Offset;
  const FieldType* Type;

  void* In(void* record) const { return static_cast<char*>(record) + Offset; }
  const void* In(const void* record) const { return static_cast<const char*>(record) + Offset; }
};

struct RecordType {
  std::vector<Field> Fields;                                 // in their order, a base's first
  void (*AfterRead)(void* record);                           // its AfterRead(), when it has one
  std::unordered_multimap<std::string, std::size_t> Places;  // by name in small letters

  const Field* Find(std::string_view name) const;
  // Exactly, or else without regard to case.
  const Field* FindLoosely(std::string_view name) const;
};

// A call that ends before the lambda does.
template <class Signature>
class Visitor;
template <class R, class... A>
class Visitor<R(A...)> {
 public:
  template <class F>
  Visitor(F&& call)
      : call_(const_cast<void*>(static_cast<const void*>(&call))),
        run_([](void* f, A... a) -> R { return (*static_cast<std::remove_reference_t<F>*>(f))(a...); }) {}
  R operator()(A... a) const { return run_(call_, a...); }

 private:
  void* call_;
  R (*run_)(void*, A...);
};

enum class FieldKind : unsigned char {
  Flag,
  Whole,
  Fraction,
  Text,
  Choice,  // of an enumeration
  Date,
  Vector,  // glm's
  Value,   // any type with a function ReadText(text, value)
  Json,
  Record,
  Reference,
  Optional,  // this and the next hold none or one, the last two many
  Shared,
  List,
  Map
};

// What a field holds. The functions do what only the C++ type knows; the rest is done by kind, in one place.
struct FieldType {
  FieldKind Kind;
  unsigned char Size = 0;
  bool Signed = false;
  const FieldType* Element = nullptr;

  const RecordType& (*Record)() = nullptr;
  struct Name {
    const char* Text;
    long long Number;
  };
  const std::vector<Name>& (*Names)() = nullptr;
  bool (*Fits)(const Object& target) = nullptr;  // what a reference may point to
  bool (*Read)(std::string_view text, void* value) = nullptr;
  void (*Copy)(void* to, const void* from) = nullptr;

  void (*Clear)(void* holder, std::size_t expected) = nullptr;
  // Leaves the new element out when `fill` says no.
  bool (*Add)(void* holder, std::string_view key, Visitor<bool(void* element)> fill) = nullptr;
  void (*Each)(const void* holder, Visitor<void(std::string_view key, const void* element)> visit) = nullptr;
};

// False leaves the field as it was.
bool ReadField(const FieldType& type, void* field, std::string_view text);
bool StoreWhole(const FieldType& type, void* field, long long value);
bool StoreFraction(const FieldType& type, void* field, double value);
long long WholeIn(const FieldType& type, const void* field);
void ClearField(const FieldType& type, void* field);
// `turn` gives what a reference shall point to in the copy.
void CopyFields(const RecordType& type, void* to, const void* from, Visitor<Object*(Object* target)> turn);

// Texts of single values
using Date = std::chrono::system_clock::time_point;
std::optional<long long> ParseWhole(std::string_view text);
std::optional<double> ParseFraction(std::string_view text);
std::optional<Date> ParseDate(std::string_view text);  // local time unless the text names a zone
std::string FormatDate(Date date);                     // ISO 8601, UTC

// The table of a described record or component class, and what a field of type T holds.
template <class T>
const RecordType& RecordOf();
namespace field_detail {
template <class T>
constexpr FieldType MakeType();
}
template <class T>
inline constexpr FieldType kFieldType = field_detail::MakeType<T>();

}  // namespace citywalk

#include "host/data/fields_types.hpp"
