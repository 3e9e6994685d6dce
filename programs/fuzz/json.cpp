#include "host/data/json.hpp"
#include "host/base/log.hpp"
#include "host/base/ordered_map.hpp"

using namespace citywalk;

namespace {

enum class Kind { None, Shop = 3 };
BOOST_DESCRIBE_ENUM(Kind, None, Shop)

struct Comment {
  std::string text;
  Date at;
  std::vector<Comment> replies;
  std::vector<std::shared_ptr<Comment>> shared;
};
BOOST_DESCRIBE_STRUCT(Comment, (), (text, at, replies, shared))

struct Place {
  signed char small = 0;
  unsigned id = 0;
  long long big = 0;
  float price = 0;
  double exact = 0;
  bool open = false;
  Kind kind = Kind::None;
  glm::vec3 spot{0};
  std::optional<std::vector<int>> list;
  std::vector<bool> flags;
  std::map<short, std::string> by_number;
  OrderedMap<std::string, JsonValue> by_text;
  Comment comment;
};
BOOST_DESCRIBE_STRUCT(Place, (),
                      (small, id, big, price, exact, open, kind, spot, list, flags, by_number, by_text,
                       comment))

}  // namespace

// What was read once and written is read again the same.
extern "C" int LLVMFuzzerTestOneInput(const std::uint8_t* data, std::size_t size) {
  SetLogWritten(false);
  auto place = FromJson<Place>({reinterpret_cast<const char*>(data), size});
  if (!place) return 0;
  std::string text = ToJson(*place, JsonForm::Indented);
  auto again = FromJson<Place>(text);
  if (!again || ToJson(*again, JsonForm::Indented) != text) std::abort();
  return 0;
}
