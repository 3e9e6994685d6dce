#include "backend/wild.hpp"

#include <boost/json.hpp>
#include <random>

namespace citywalk::backend {
namespace {

namespace json = boost::json;

class Changer {
 public:
  explicit Changer(std::uint64_t seed) : random_(seed), one_in_(std::array{7, 20, 60, 200}[seed % 4]) {}

  bool Hits() { return below(one_in_) == 0; }
  void Change(json::value& value) {
    if (value.is_object())
      for (auto& member : value.get_object()) Change(member.value());
    else if (value.is_array())
      changeList(value.get_array());
    else if (Hits())
      value = value.is_string() ? text(value.get_string()) : value.is_bool() ? !value.get_bool() : number();
    if (one_in_ < 60 && Hits() && Hits()) value = nullptr;
  }
  void Change(std::string& bytes) {
    for (int i = below(20); i >= 0 && !bytes.empty(); --i) bytes[random_() % bytes.size()] = char(random_());
    if (below(4) == 0) bytes.resize(random_() % (bytes.size() + 1));
  }

 private:
  size_t below(size_t count) { return random_() % count; }
  void changeList(json::array& list) {
    for (auto& each : list) Change(each);
    if (!Hits()) return;
    json::array twice = list;
    switch (below(4)) {
      case 0:
        return list.clear();
      case 1:
        return list.push_back(nullptr);
      default:
        if (list.size() < 500) list.insert(list.end(), twice.begin(), twice.end());
    }
  }
  json::value number() {
    const json::value all[] = {0,         -1,        1,       2147483647, -2147483648LL, 4294967296LL,
                               INT64_MAX, INT64_MIN, 1e308,   -1e308,     1e-320,        0.5,
                               65536,     100000,    nullptr, "text",     json::array(), json::object()};
    return all[below(std::size(all))];
  }
  json::value text(std::string_view own) {
    const std::string all[] = {"",
                               " ",
                               ",,,",
                               "-1",
                               "99999999999999999999999",
                               "1e999",
                               "nan",
                               "../../../etc/passwd",
                               "<size=500>x</size>",
                               "<color=#ff0000>",
                               "</b></b>",
                               "9999-99-99 99:99:99",
                               "\xE2\x80\xAE"
                               "abc",
                               std::string(30, '\n'),
                               "120.1,",
                               "{}",
                               "{0}{1}%s",
                               "http://",
                               std::string("a\0b", 3),
                               std::string(5000, 'W'),
                               std::string(own.substr(0, own.size() / 2))};
    return json::value(all[below(std::size(all))]);
  }

  std::mt19937_64 random_;
  size_t one_in_;
};

}  // namespace

std::string Wild(std::string reply, unsigned seed) {
  Changer changer(std::hash<std::string>()(reply) + seed);
  json::error_code error;
  json::value value = json::parse(reply, error);
  if (error && changer.Hits()) changer.Change(reply);
  if (error) return reply;
  auto* envelope = value.if_object();
  auto* data = envelope ? envelope->if_contains("data") : nullptr;
  changer.Change(data ? *data : value);
  return json::serialize(value);
}

}  // namespace citywalk::backend
