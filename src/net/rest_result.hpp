#pragma once
#include <boost/describe.hpp>
#include <optional>
#include <string>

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

// A single value in an answer: {"result": 3}
template <class T>
struct ScalarDto {
  T result{};
  BOOST_DESCRIBE_CLASS(ScalarDto, (), (result), (), ())
};
using BoolDto = ScalarDto<bool>;
using IntDto = ScalarDto<int>;
using FloatDto = ScalarDto<float>;
using StringDto = ScalarDto<std::string>;

}  // namespace citywalk
