#include "host/data/json_parse.hpp"

#include <boost/json/basic_parser_impl.hpp>
#include <boost/json/value_stack.hpp>
#include <charconv>

namespace citywalk {
namespace {

namespace json = boost::json;
using Text = json::string_view;
using Error = json::error_code;

// Stacks up what the parser meets.
struct Builder {
  static constexpr std::size_t max_object_size = json::object::max_size();
  static constexpr std::size_t max_array_size = json::array::max_size();
  static constexpr std::size_t max_key_size = json::string::max_size();
  static constexpr std::size_t max_string_size = json::string::max_size();
  json::value_stack Values;

  bool on_document_begin(Error&) { return true; }
  bool on_document_end(Error&) { return true; }
  bool on_object_begin(Error&) { return true; }
  bool on_object_end(std::size_t members, Error&) { return Values.push_object(members), true; }
  bool on_array_begin(Error&) { return true; }
  bool on_array_end(std::size_t elements, Error&) { return Values.push_array(elements), true; }
  bool on_key_part(Text part, std::size_t, Error&) { return Values.push_chars(part), true; }
  bool on_key(Text rest, std::size_t, Error&) { return Values.push_key(rest), true; }
  bool on_string_part(Text part, std::size_t, Error&) { return Values.push_chars(part), true; }
  bool on_string(Text rest, std::size_t, Error&) { return Values.push_string(rest), true; }
  bool on_number_part(Text, Error&) { return true; }
  bool on_int64(std::int64_t number, Text, Error&) { return Values.push_int64(number), true; }
  bool on_uint64(std::uint64_t number, Text, Error&) { return Values.push_uint64(number), true; }
  bool on_double(double number, Text digits, Error&) {
    std::from_chars(digits.data(), digits.data() + digits.size(), number);
    return Values.push_double(number), true;
  }
  bool on_bool(bool yes, Error&) { return Values.push_bool(yes), true; }
  bool on_null(Error&) { return Values.push_null(), true; }
  bool on_comment_part(Text, Error&) { return true; }
  bool on_comment(Text, Error&) { return true; }
};

}  // namespace

json::value ParseExactly(std::string_view text, Error& error, json::storage_ptr memory) {
  json::basic_parser<Builder> parser{json::parse_options()};
  parser.handler().Values.reset(std::move(memory));
  std::size_t read = parser.write_some(false, text.data(), text.size(), error);
  if (!error && read < text.size()) error = json::error::extra_data;
  return error ? json::value() : parser.handler().Values.release();
}

}  // namespace citywalk
