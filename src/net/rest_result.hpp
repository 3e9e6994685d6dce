#pragma once
#include <boost/describe.hpp>
#include <optional>
#include <string>

#include "host/base/files.hpp"
#include "host/base/ordered_map.hpp"
#include "host/data/json.hpp"

namespace citywalk {

enum class HttpCode {
  Success = 200,
  NotFound = 404,
  ISError = 500,
  LoginExpire = 1000,
  ParametError = 10400,  // these two raise no toast
  OffOnline = 10401,
  Noticket = 10902
};

// The envelope of every answer. Use `data` only when `status` is true.
template <class T>
struct RestResult {
  std::optional<T> data;
  bool status = false;
  int code = 0;
  std::string message;
  BOOST_DESCRIBE_CLASS(RestResult, (), (data, status, code, message), (), ())
};

// Base of records that can also be read from a JSON text by themselves.
struct DtoInfo {
  OrderedMap<std::string, JsonValue> jsonObjects;  // by key

  DtoInfo() = default;
  virtual ~DtoInfo() = default;
  virtual void Parse(const std::string& info) {
    jsonObjects = FromJson<OrderedMap<std::string, JsonValue>>(info).value_or(decltype(jsonObjects)());
  }
};

// A single value in an answer: {"result": 3}
template <class T>
struct ScalarDto : DtoInfo {
  T result{};

  ScalarDto() = default;
  explicit ScalarDto(const std::string& info) { ScalarDto::Parse(info); }
  void Parse(const std::string& info) override {
    DtoInfo::Parse(info);
    result = jsonObjects["result"].template As<T>().value_or(T{});
  }
  BOOST_DESCRIBE_CLASS(ScalarDto, (), (result), (), ())
};
using BoolDto = ScalarDto<bool>;
using IntDto = ScalarDto<int>;
using FloatDto = ScalarDto<float>;
using StringDto = ScalarDto<std::string>;
using ByteDto = ScalarDto<Bytes>;

}  // namespace citywalk
