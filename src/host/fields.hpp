#pragma once
#include <boost/describe.hpp>
#include <chrono>
#include <cstring>
#include <glm/glm.hpp>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "host/object.hpp"

// Stands in a component class and names the fields that layouts set and copies keep. `Base` is the class that
// it derives from. Records are described by BOOST_DESCRIBE_STRUCT.
#define FIELDS(T, Base, ...)                             \
  BOOST_DESCRIBE_CLASS(T, (Base), (__VA_ARGS__), (), ()) \
  friend T* NearestDescribed(T*);

namespace citywalk {

struct FieldType;
class JsonValue;
template <class K, class V>
class OrderedMap;

struct Field {
  std::string_view Name;
  std::size_t Offset;
  const FieldType* Type;

  void* In(void* record) const { return static_cast<char*>(record) + Offset; }
  const void* In(const void* record) const { return static_cast<const char*>(record) + Offset; }
};

struct RecordType {
  std::vector<Field> Fields;                                 // in their order, a base's first
  void (*AfterRead)(void* record);                           // its AfterRead(), when it has one
  std::unordered_multimap<std::string, std::size_t> Places;  // by name in small letters

  // Exactly, or else without regard to case.
  const Field* Find(std::string_view name) const;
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
  Choice,     // an enumeration
  Date,       //
  Vector,     // glm's
  Value,      // a type with a function ReadText(text, value)
  Json,       //
  Record,     //
  Reference,  //
  Optional,   // these hold elements: none or one
  Shared,     //
  List,       // or many
  Map
};

// What a field holds. The functions do what only the C++ type knows; all else is done by kind, in one place.
struct FieldType {
  FieldKind Kind;
  unsigned char Size = 0;
  bool Signed = false;
  const FieldType* Element = nullptr;

  struct Name {
    const char* Text;
    long long Number;
  };
  const std::vector<Name>& (*Names)() = nullptr;
  const RecordType& (*Record)() = nullptr;
  bool (*Fits)(const Object& target) = nullptr;  // what a reference may point to
  bool (*Read)(std::string_view text, void* value) = nullptr;
  void (*Copy)(void* to, const void* from) = nullptr;

  void (*Clear)(void* holder, std::size_t expected) = nullptr;
  // Leaves the new element out when `fill` says no.
  bool (*Add)(void* holder, std::string_view key, Visitor<bool(void* element)> fill) = nullptr;
  void (*Each)(const void* holder, Visitor<void(std::string_view key, const void* element)> visit) = nullptr;
};

using Date = std::chrono::system_clock::time_point;

// From "12.5", "true", an enumerator's name, "1 0.5", "2024-05-01 10:20:30". False leaves the field as it
// was.
bool ReadField(const FieldType& type, void* field, std::string_view text);
bool StoreWhole(const FieldType& type, void* field, long long value);
bool StoreFraction(const FieldType& type, void* field, double value);
void ClearField(const FieldType& type, void* field);

// Field by field. `turn` gives what a reference shall point to instead.
void CopyFields(const RecordType& type, void* to, const void* from, Visitor<Object*(Object* target)> turn);

long long WholeIn(const FieldType& type, const void* field);
std::optional<long long> ParseWhole(std::string_view text);
std::optional<double> ParseFraction(std::string_view text);
std::optional<Date> ParseDate(std::string_view text);  // local time unless the text names a zone
std::string FormatDate(Date date);                     // ISO 8601, UTC

namespace field_detail {
template <class T>
constexpr FieldType MakeType();
}
template <class T>
inline constexpr FieldType kFieldType = field_detail::MakeType<T>();
template <class T>
const RecordType& RecordOf();

namespace field_detail {

template <class K>
bool ReadKey(std::string_view text, K& key) {
  if constexpr (std::is_same_v<K, std::string>) {
    key = text;
    return true;
  } else {
    auto number = ParseWhole(text);
    if (number) key = static_cast<K>(*number);
    return number.has_value();
  }
}

template <class K, class Visit>
void WithKey(const K& key, Visit&& visit) {
  if constexpr (std::is_same_v<K, std::string>)
    visit(std::string_view(key));
  else
    visit(std::string_view(std::to_string(static_cast<long long>(key))));
}

template <class T>
struct Holder;

template <class E>
struct Holder<std::optional<E>> {
  static constexpr FieldKind kKind = FieldKind::Optional;
  using Element = E;
  static void Clear(std::optional<E>& holder, std::size_t) { holder.reset(); }
  static bool Add(std::optional<E>& holder, std::string_view, Visitor<bool(void*)> fill) {
    if (!fill(&holder.emplace())) holder.reset();
    return holder.has_value();
  }
  static void Each(const std::optional<E>& holder, Visitor<void(std::string_view, const void*)> visit) {
    if (holder) visit({}, &*holder);
  }
};

template <class E>
struct Holder<std::shared_ptr<E>> {
  static constexpr FieldKind kKind = FieldKind::Shared;
  using Element = E;
  static void Clear(std::shared_ptr<E>& holder, std::size_t) { holder.reset(); }
  static bool Add(std::shared_ptr<E>& holder, std::string_view, Visitor<bool(void*)> fill) {
    auto made = std::make_shared<E>();
    if (!fill(made.get())) return false;
    holder = std::move(made);
    return true;
  }
  static void Each(const std::shared_ptr<E>& holder, Visitor<void(std::string_view, const void*)> visit) {
    if (holder) visit({}, holder.get());
  }
};

template <class E>
struct Holder<std::vector<E>> {
  static constexpr FieldKind kKind = FieldKind::List;
  using Element = E;
  static void Clear(std::vector<E>& holder, std::size_t expected) {
    holder.clear();
    holder.reserve(expected);
  }
  static bool Add(std::vector<E>& holder, std::string_view, Visitor<bool(void*)> fill) {
    bool filled;
    if constexpr (std::is_same_v<E, bool>) {
      bool element = false;
      filled = fill(&element);
      holder.push_back(element);
    } else {
      filled = fill(&holder.emplace_back());
    }
    if (!filled) holder.pop_back();
    return filled;
  }
  static void Each(const std::vector<E>& holder, Visitor<void(std::string_view, const void*)> visit) {
    for (const E& element : holder) visit({}, &element);
  }
};

template <class M>
struct MapHolder {
  static constexpr FieldKind kKind = FieldKind::Map;
  using Element = typename M::mapped_type;
  static void Clear(M& holder, std::size_t) { holder.clear(); }
  static bool Add(M& holder, std::string_view text, Visitor<bool(void*)> fill) {
    typename M::key_type key;
    if (!ReadKey(text, key)) return false;
    Element value{};
    if (!fill(&value)) return false;
    holder[key] = std::move(value);
    return true;
  }
  static void Each(const M& holder, Visitor<void(std::string_view, const void*)> visit) {
    for (auto& [key, value] : holder) WithKey(key, [&](std::string_view text) { visit(text, &value); });
  }
};
template <class K, class V>
struct Holder<std::map<K, V>> : MapHolder<std::map<K, V>> {};
template <class K, class V>
struct Holder<std::unordered_map<K, V>> : MapHolder<std::unordered_map<K, V>> {};
template <class K, class V>
struct Holder<OrderedMap<K, V>> : MapHolder<OrderedMap<K, V>> {};

template <class E>
const std::vector<FieldType::Name>& NamesOf() {
  static const auto names = [] {
    std::vector<FieldType::Name> found;
    if constexpr (boost::describe::has_describe_enumerators<E>::value)
      boost::mp11::mp_for_each<boost::describe::describe_enumerators<E>>([&](auto each) {
        found.push_back({each.name, static_cast<long long>(each.value)});
      });
    return found;
  }();
  return names;
}

template <class T>
struct Referred;
template <class T>
struct Referred<Ref<T>> {
  static bool Fits(const Object& target) { return dynamic_cast<const T*>(&target); }
};

template <class T>
constexpr FieldType MakeType() {
  if constexpr (std::is_same_v<T, bool>) {
    return {.Kind = FieldKind::Flag, .Size = sizeof(T)};
  } else if constexpr (std::is_integral_v<T>) {
    return {.Kind = FieldKind::Whole, .Size = sizeof(T), .Signed = std::is_signed_v<T>};
  } else if constexpr (std::is_floating_point_v<T>) {
    return {.Kind = FieldKind::Fraction, .Size = sizeof(T)};
  } else if constexpr (std::is_enum_v<T>) {
    return {.Kind = FieldKind::Choice,
            .Size = sizeof(T),
            .Signed = std::is_signed_v<std::underlying_type_t<T>>,
            .Names = &NamesOf<T>};
  } else if constexpr (std::is_same_v<T, std::string>) {
    return {.Kind = FieldKind::Text};
  } else if constexpr (std::is_same_v<T, Date>) {
    return {.Kind = FieldKind::Date, .Size = sizeof(T)};
  } else if constexpr (std::is_same_v<T, glm::vec2> || std::is_same_v<T, glm::vec3> ||
                       std::is_same_v<T, glm::vec4>) {
    return {.Kind = FieldKind::Vector, .Size = sizeof(T)};
  } else if constexpr (std::is_same_v<T, JsonValue>) {
    return {.Kind = FieldKind::Json};
  } else if constexpr (std::is_base_of_v<AnyRef, T>) {
    return {.Kind = FieldKind::Reference, .Fits = &Referred<T>::Fits};
  } else if constexpr (requires { Holder<T>::kKind; }) {
    using H = Holder<T>;
    FieldType type{.Kind = H::kKind, .Element = &kFieldType<typename H::Element>};
    type.Clear = [](void* holder, std::size_t expected) { H::Clear(*static_cast<T*>(holder), expected); };
    type.Add = [](void* holder, std::string_view key, Visitor<bool(void*)> fill) {
      return H::Add(*static_cast<T*>(holder), key, fill);
    };
    type.Each = [](const void* holder, Visitor<void(std::string_view, const void*)> visit) {
      H::Each(*static_cast<const T*>(holder), visit);
    };
    if constexpr (H::kKind == FieldKind::Shared)
      type.Copy = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); };
    return type;
  } else if constexpr (requires(T value) { ReadText(std::string_view(), value); }) {
    return {
        .Kind = FieldKind::Value,
        .Read = [](std::string_view text, void* value) { return ReadText(text, *static_cast<T*>(value)); },
        .Copy = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); }};
  } else {
    static_assert(boost::describe::has_describe_members<T>::value,
                  "list the fields of this record with BOOST_DESCRIBE_STRUCT");
    return {.Kind = FieldKind::Record, .Record = &RecordOf<T>};
  }
}

template <class M, class T>
Field MakeField(const char* name, M T::*member) {
  std::size_t offset = 0;
  static_assert(sizeof(member) == sizeof(offset));
  std::memcpy(&offset, &member, sizeof(offset));
  return {name, offset, &kFieldType<M>};
}

template <class T, class B>
std::size_t OffsetOfBase() {
  auto* object = reinterpret_cast<T*>(alignof(std::max_align_t) * 64);
  return reinterpret_cast<std::size_t>(static_cast<B*>(object)) - reinterpret_cast<std::size_t>(object);
}

struct Part {
  const RecordType* Type;
  std::size_t Offset;
};
RecordType Join(std::initializer_list<Part> bases, std::initializer_list<Field> own,
                void (*after_read)(void*));

template <class T>
auto Described() {
  if constexpr (boost::describe::has_describe_members<T>::value)
    return static_cast<T*>(nullptr);
  else if constexpr (requires(T * object) { NearestDescribed(object); })
    return decltype(NearestDescribed(static_cast<T*>(nullptr)))(nullptr);
  else
    return static_cast<void*>(nullptr);
}

template <class T, class B>
Part BaseOf() {
  using D = std::remove_pointer_t<decltype(Described<B>())>;
  if constexpr (std::is_void_v<D>)
    return {nullptr, 0};
  else
    return {&RecordOf<D>(), OffsetOfBase<T, D>()};
}

template <class T, template <class...> class L, class... B, class... M>
RecordType MakeRecord(L<B...>, L<M...>) {
  void (*after_read)(void*) = nullptr;
  if constexpr (requires(T record) { record.AfterRead(); })
    after_read = [](void* record) { static_cast<T*>(record)->AfterRead(); };
  return Join({BaseOf<T, typename B::type>()...}, {MakeField(M::name, M::pointer)...}, after_read);
}

}  // namespace field_detail

// The table of a described record or component class.
template <class T>
const RecordType& RecordOf() {
  static const RecordType type =
      field_detail::MakeRecord<T>(boost::describe::describe_bases<T, boost::describe::mod_any_access>(),
                                  boost::describe::describe_members<T, boost::describe::mod_any_access>());
  return type;
}

}  // namespace citywalk
