#include "backend/query.hpp"

#include <utf8.h>

#include <charconv>

namespace citywalk::backend {
namespace {

std::string Decode(std::string_view text, bool plus_is_blank) {
  std::string decoded;
  for (size_t i = 0; i < text.size(); ++i) {
    unsigned char byte = 0;
    const char* code = text.data() + i + 1;
    if (text[i] == '%' && i + 2 < text.size() && std::from_chars(code, code + 2, byte, 16).ptr == code + 2) {
      decoded += char(byte);
      i += 2;
    } else {
      decoded += plus_is_blank && text[i] == '+' ? ' ' : text[i];
    }
  }
  std::string letters;  // other bytes would make whatever they are kept with unreadable for everybody
  utf8::replace_invalid(decoded.begin(), decoded.end(), std::back_inserter(letters));
  return letters;
}

}  // namespace

Target::Target(std::string_view text) {
  text = text.substr(0, text.find('#'));
  auto mark = text.find('?');
  Path = Decode(text.substr(0, mark), false);
  if (!Path.starts_with('/')) Path.insert(0, "/");
  while (Path.size() > 1 && Path.ends_with('/')) Path.pop_back();
  if (mark == text.npos) return;

  Query = text.substr(mark + 1);
  for (std::string_view rest = Query; !rest.empty();) {
    auto end = std::min(rest.find('&'), rest.size());
    std::string_view pair = rest.substr(0, end);
    auto equals = std::min(pair.find('='), pair.size());
    if (equals > 0)
      Parameters[Decode(pair.substr(0, equals), true)] =
          Decode(pair.substr(std::min(equals + 1, pair.size())), true);
    rest.remove_prefix(std::min(end + 1, rest.size()));
  }
}

}  // namespace citywalk::backend
