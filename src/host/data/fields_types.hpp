#pragma once
// How the tables of fields.hpp are made from the C++ types. Nothing here is called by name elsewhere.
#include <cstring>
#include <glm/glm.hpp>
#include <map>
#include <memory>

#include "host/data/fields.hpp"

namespace citywalk {

class JsonValue;
template <class K, class V>
class OrderedMap;

namespace field_detail {

template <class K>
bool ReadKey(std::string_view text, K& key) {
  if constexpr (std::is_same_v<K, std::string>) {
    key = text;
    return true;
  } else {
    return ReadField(kFieldType<K>, &key, text);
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
    std::optional<E> made(std::in_place);
    if (!fill(&*made)) return false;
    holder = std::move(made);
    return true;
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
  if constexpr (requires(T value) { ReadText(std::string_view(), value); }) {
    return {
        .Kind = FieldKind::Value,
        .Read = [](std::string_view text, void* value) { return ReadText(text, *static_cast<T*>(value)); },
        .Copy = [](void* to, const void* from) { *static_cast<T*>(to) = *static_cast<const T*>(from); }};
  } else if constexpr (std::is_same_v<T, bool>) {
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
  } else {
    static_assert(boost::describe::has_describe_members<T>::value,
                  "list the fields of this record with BOOST_DESCRIBE_STRUCT");
    return {.Kind = FieldKind::Record, .Record = &RecordOf<T>};
  }
}

template <class M, class T>
Field MakeField(const char* name, M T::*member) {
  std::ptrdiff_t offset = 0;
  static_assert(sizeof(member) == sizeof(offset));
  std::memcpy(&offset, &member, sizeof(offset));
  return {name, offset, &kFieldType<M>};
}

template <class T, class B>
std::ptrdiff_t OffsetOfBase() {
  auto* object = reinterpret_cast<T*>(alignof(std::max_align_t) * 64);
  return reinterpret_cast<char*>(static_cast<B*>(object)) - reinterpret_cast<char*>(object);
}

struct Part {
  const RecordType* Type;
  std::ptrdiff_t Offset;
};
RecordType Join(std::initializer_list<Part> bases, std::initializer_list<Field> own,
                void (*after_read)(void*));

// T, or else the nearest base whose fields are listed.
template <class T>
auto FindDescribed() {
  if constexpr (boost::describe::has_describe_members<T>::value)
    return std::type_identity<T>();
  else if constexpr (requires(T * object) { NearestDescribed(object); })
    return NearestDescribed(static_cast<T*>(nullptr));
  else
    return std::type_identity<void>();
}
template <class T>
using Described = typename decltype(FindDescribed<T>())::type;

template <class T, class B>
Part BaseOf() {
  if constexpr (std::is_void_v<Described<B>>)
    return {nullptr, 0};
  else
    return {&RecordOf<Described<B>>(), OffsetOfBase<T, Described<B>>()};
}

template <class T, template <class...> class L, class... B, class... M>
RecordType MakeRecord(L<B...>, L<M...>) {
  void (*after_read)(void*) = nullptr;
  if constexpr (requires(T record) { record.AfterRead(); })
    after_read = [](void* record) { static_cast<T*>(record)->AfterRead(); };
  return Join({BaseOf<T, typename B::type>()...}, {MakeField(M::name, M::pointer)...}, after_read);
}

}  // namespace field_detail

template <class T>
const RecordType& RecordOf() {
  static const RecordType type =
      field_detail::MakeRecord<T>(boost::describe::describe_bases<T, boost::describe::mod_any_access>(),
                                  boost::describe::describe_members<T, boost::describe::mod_any_access>());
  return type;
}

}  // namespace citywalk
