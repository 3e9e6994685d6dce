#include "host/data/json.hpp"

#include <utf8.h>

#include <boost/core/demangle.hpp>
#include <boost/json.hpp>
#include <charconv>

#include "host/base/log.hpp"
#include "host/data/json_parse.hpp"

namespace citywalk {
namespace {

namespace json = boost::json;
constexpr std::string_view kAxes[] = {"x", "y", "z", "w"};

class Writer {
 public:
  explicit Writer(JsonForm form) : indented_(form == JsonForm::Indented) {}
  std::string Take() { return std::move(out_); }

  void Write(const FieldType& type, const void* field) {
    switch (type.Kind) {
      case FieldKind::Flag:
        out_ += *static_cast<const bool*>(field) ? "true" : "false";
        break;
      case FieldKind::Whole:
      case FieldKind::Choice:
        number(type, field);
        break;
      case FieldKind::Fraction:
        type.Size == sizeof(float) ? fraction(*static_cast<const float*>(field))
                                   : fraction(*static_cast<const double*>(field));
        break;
      case FieldKind::Text:
        text(*static_cast<const std::string*>(field));
        break;
      case FieldKind::Date:
        text(FormatDate(*static_cast<const Date*>(field)));
        break;
      case FieldKind::Vector:
        vector(type, static_cast<const float*>(field));
        break;
      case FieldKind::Json: {
        auto& value = *static_cast<const JsonValue*>(field);
        out_ += value ? value.Text() : "null";
        break;
      }
      case FieldKind::Record:
        record(type.Record(), field);
        break;
      case FieldKind::Value:
      case FieldKind::Reference:
        out_ += "null";
        break;
      case FieldKind::Optional:
      case FieldKind::Shared: {
        bool absent = true;
        type.Each(field, [&](std::string_view, const void* element) {
          absent = false;
          Write(*type.Element, element);
        });
        if (absent) out_ += "null";
        break;
      }
      case FieldKind::List:
        begin('[');
        type.Each(field, [&](std::string_view, const void* element) {
          next();
          Write(*type.Element, element);
        });
        end(']');
        break;
      case FieldKind::Map:
        begin('{');
        type.Each(field, [&](std::string_view key, const void* element) {
          name(key);
          Write(*type.Element, element);
        });
        end('}');
        break;
    }
  }

  void Write(const json::value& value) {
    switch (value.kind()) {
      case json::kind::null:
        out_ += "null";
        break;
      case json::kind::bool_:
        out_ += value.get_bool() ? "true" : "false";
        break;
      case json::kind::int64:
        out_ += std::to_string(value.get_int64());
        break;
      case json::kind::uint64:
        out_ += std::to_string(value.get_uint64());
        break;
      case json::kind::double_:
        fraction(value.get_double());
        break;
      case json::kind::string:
        text(value.get_string());
        break;
      case json::kind::array:
        begin('[');
        for (auto& element : value.get_array()) {
          next();
          Write(element);
        }
        end(']');
        break;
      case json::kind::object:
        begin('{');
        for (auto& member : value.get_object()) {
          name(member.key());
          Write(member.value());
        }
        end('}');
        break;
    }
  }

 private:
  void begin(char bracket) {
    out_ += bracket;
    ++depth_;
    first_ = true;
  }
  void next() {
    if (!std::exchange(first_, false)) out_ += ',';
    line();
  }
  void name(std::string_view name) {
    next();
    text(name);
    out_ += indented_ ? ": " : ":";
  }
  void end(char bracket) {
    --depth_;
    if (!std::exchange(first_, false)) line();
    out_ += bracket;
  }
  void line() {
    if (!indented_) return;
    out_ += '\n';
    out_.append(depth_ * 2, ' ');
  }

  void record(const RecordType& type, const void* record) {
    begin('{');
    for (const Field& field : type.Fields) {
      name(field.Name);
      Write(*field.Type, field.In(record));
    }
    end('}');
  }
  void vector(const FieldType& type, const float* axes) {
    begin('{');
    for (std::size_t i = 0; i < type.Size / sizeof(float); ++i) {
      name(kAxes[i]);
      fraction(axes[i]);
    }
    end('}');
  }
  void number(const FieldType& type, const void* field) {
    long long value = WholeIn(type, field);
    bool large = !type.Signed && value < 0;
    out_ += large ? std::to_string(static_cast<unsigned long long>(value)) : std::to_string(value);
  }
  // The shortest digits that read back as the same number, with an exponent only where it is needed.
  template <class T>
  void fraction(T value) {
    if (!std::isfinite(value)) {
      out_ += "null";
      return;
    }
    value += 0;  // -0 is read back as 0
    char digits[32];
    T size = std::abs(value);
    bool plain = size == 0 || (size >= T(1e-5) && size < T(1e15));
    auto end = plain ? std::to_chars(digits, std::end(digits), value, std::chars_format::fixed).ptr
                     : std::to_chars(digits, std::end(digits), value).ptr;
    out_.append(digits, end);
  }
  void text(std::string_view text) {
    auto special = [](unsigned char c) { return c < 0x20 || c == '"' || c == '\\'; };
    if (std::ranges::any_of(text, special))
      out_ += json::serialize(json::string_view(text));
    else
      ((out_ += '"') += text) += '"';
  }

  std::string out_;
  std::size_t depth_ = 0;
  bool indented_, first_ = false;
};

std::string TextOf(const json::value& value) {
  if (value.is_string()) return std::string(value.get_string());
  Writer writer(JsonForm::Compact);
  writer.Write(value);
  return writer.Take();
}

// Where the reader is, for messages: a chain over its own stack, below the name of the C++ type.
struct Place {
  const Place* Above;
  std::string_view Name;
  std::size_t Index = 0;

  std::string Path() const {
    if (!Above) return boost::core::demangle(Name.data());
    return Name.empty() ? fmt::format("{}[{}]", Above->Path(), Index)
                        : fmt::format("{}.{}", Above->Path(), Name);
  }
};

class Reader {
 public:
  bool Read(const FieldType& type, void* field, const json::value& value, const Place& place) {
    return read(type, field, value, place) || leaveOut(value, place);
  }
  ~Reader() {
    if (unread_ > kShown) LogWarning("… and {} more", unread_ - kShown);
  }

 private:
  static constexpr int kShown = 5;

  bool leaveOut(const json::value& value, const Place& place) {
    if (++unread_ <= kShown)  // without the value, which may be a secret
      LogWarning("{} can't be read from a JSON {}", place.Path(), to_string(value.kind()));
    return false;
  }

  bool read(const FieldType& type, void* field, const json::value& value, const Place& place) {
    if (type.Kind == FieldKind::Json) {
      *static_cast<JsonValue*>(field) = value.is_null() ? JsonValue() : JsonValue(jsonOf(value));
      return true;
    }
    if (value.is_null()) {
      ClearField(type, field);
      return true;
    }
    switch (type.Kind) {
      case FieldKind::Text:
        *static_cast<std::string*>(field) = TextOf(value);
        return true;
      case FieldKind::Record:
        return value.is_object() && record(type.Record(), field, value.get_object(), place);
      case FieldKind::Vector:
        return vector(type, static_cast<float*>(field), value, place);
      case FieldKind::Optional:
      case FieldKind::Shared:
        return type.Add(field, {}, [&](void* element) { return read(*type.Element, element, value, place); });
      case FieldKind::List:
        return value.is_array() && list(type, field, value.get_array(), place);
      case FieldKind::Map:
        return value.is_object() && map(type, field, value.get_object(), place);
      default:
        return plain(type, field, value);
    }
  }

  static std::string jsonOf(const json::value& value) {
    Writer writer(JsonForm::Compact);
    writer.Write(value);
    return writer.Take();
  }

  static bool plain(const FieldType& type, void* field, const json::value& value) {
    switch (value.kind()) {
      case json::kind::bool_:
        return StoreWhole(type, field, value.get_bool());
      case json::kind::int64:
        return StoreWhole(type, field, value.get_int64());
      case json::kind::double_:
        return StoreFraction(type, field, value.get_double());
      case json::kind::string:
        return ReadField(type, field, value.get_string());
      default:
        return false;
    }
  }

  bool record(const RecordType& type, void* record, const json::object& object, const Place& place) {
    std::size_t expected = 0;  // members mostly come in the order of the fields
    for (auto& member : object) {
      std::string_view key = member.key();
      bool hit = expected < type.Fields.size() && type.Fields[expected].Name == key;
      const Field* field = hit ? &type.Fields[expected] : type.FindLoosely(key);
      if (!field || (field->Name != key && object.contains(field->Name))) continue;
      Read(*field->Type, field->In(record), member.value(), {&place, field->Name});
      expected = field - type.Fields.data() + 1;
    }
    if (type.AfterRead) type.AfterRead(record);
    return true;
  }

  bool list(const FieldType& type, void* list, const json::array& array, const Place& place) {
    auto kind = type.Element->Kind;
    bool records = kind == FieldKind::Record || kind == FieldKind::Shared;
    std::size_t count = records ? std::min(array.size(), records_left_) : array.size();
    if (records) records_left_ -= count;
    if (count < array.size() && ++unread_ <= kShown)
      LogWarning("{}: only {} of {} records are read", place.Path(), count, array.size());
    type.Clear(list, count);
    for (std::size_t i = 0; i < count; ++i) {
      if (array[i].is_null() && (records || kind == FieldKind::Text)) continue;  // nothing to show
      type.Add(list, {}, [&](void* element) {
        return Read(*type.Element, element, array[i], {&place, {}, i});
      });
    }
    return true;
  }

  bool map(const FieldType& type, void* map, const json::object& object, const Place& place) {
    type.Clear(map, 0);
    for (auto& member : object) {
      Place entry{&place, member.key()};
      bool known_key = false;
      type.Add(map, member.key(), [&](void* element) {
        known_key = true;
        return Read(*type.Element, element, member.value(), entry);
      });
      if (!known_key) leaveOut(member.value(), entry);
    }
    return true;
  }

  bool vector(const FieldType& type, float* axes, const json::value& value, const Place& place) {
    if (!value.is_object()) return plain(type, axes, value);
    for (std::size_t i = 0; i < type.Size / sizeof(float); ++i)
      if (auto* axis = value.get_object().if_contains(kAxes[i]))
        Read(kFieldType<float>, axes + i, *axis, {&place, kAxes[i]});
    return true;
  }

  int unread_ = 0;
  std::size_t records_left_ = 50'000;  // each takes a hundred times the room of its "{}" in the text
};

json::value Parse(std::string_view text, json::error_code& error, json::storage_ptr memory) {
  if (text.starts_with("\xEF\xBB\xBF")) text.remove_prefix(3);
  json::value value = ParseExactly(text, error, memory);
  // A server that cuts texts by bytes leaves halves of characters behind.
  if (error && !utf8::is_valid(text)) value = ParseExactly(utf8::replace_invalid(text), error, memory);
  return value;
}

}  // namespace

bool ReadJson(std::string_view text, const FieldType& type, void* value, const std::type_info& name) {
  json::monotonic_resource memory(text.size() + 1024);
  json::error_code error;
  json::value parsed = Parse(text, error, &memory);
  if (error) {
    LogWarning("{}: not JSON, {}", boost::core::demangle(name.name()), error.message());
    return false;
  }
  return !parsed.is_null() && Reader().Read(type, value, parsed, {nullptr, name.name()});
}

std::string WriteJson(const FieldType& type, const void* value, JsonForm form) {
  Writer writer(form);
  writer.Write(type, value);
  return writer.Take();
}

}  // namespace citywalk
