#pragma once
#include "host/base/ordered_map.hpp"
#include "host/data/json.hpp"

namespace citywalk {

// Reads a whole JSON text and throws when it can't.
class JsonTool {
 public:
  template <class T>
  static T JsonDeserial(std::string_view jsonData) {
    Check(jsonData);
    auto value = FromJson<T>(jsonData);
    if (!value) throw std::runtime_error("the JSON text holds another kind of value");
    return std::move(*value);
  }
  static OrderedMap<std::string, JsonValue> JsonToDictionary(std::string_view jsonData) {
    return JsonDeserial<OrderedMap<std::string, JsonValue>>(jsonData);
  }
  static int JsonToInt(std::string_view jsonData) { return JsonDeserial<int>(jsonData); }
  static float JsonToFloat(std::string_view jsonData) { return JsonDeserial<float>(jsonData); }
  static bool JsonToBool(std::string_view jsonData) { return JsonDeserial<bool>(jsonData); }

 private:
  static void Check(std::string_view jsonData);  // throws the parser's message
};

// Lists as the one member "Items" of an object.
class JsonHelper {
 public:
  template <class T>
  static std::string ToJson(const std::vector<T>& array, bool prettyPrint = false) {
    return citywalk::ToJson(Wrapper<T>{array}, prettyPrint ? JsonForm::Indented : JsonForm::Compact);
  }
  template <class T>
  static std::vector<T> FromJson(std::string_view json) {
    return JsonTool::JsonDeserial<Wrapper<T>>(json).Items;
  }

 private:
  template <class T>
  struct Wrapper {
    std::vector<T> Items;
    BOOST_DESCRIBE_CLASS(Wrapper, (), (Items), (), ())
  };
};

}  // namespace citywalk
