#include "backend/slip.hpp"

#include <fmt/format.h>

#include <map>

#include "backend/requests.hpp"

namespace citywalk::backend {
namespace {

std::string TitleOf(const json::object& entry) {
  auto* id = entry.if_contains("id");
  for (auto* field : {"name", "title", "question", "content"})
    if (auto* title = entry.if_contains(field))
      return Text(*title) + (id ? fmt::format(" ({})", Text(*id)) : "");
  return id ? "the entry " + Text(*id) : "an entry";
}

std::string SlipOf(const json::array& entries) {
  constexpr size_t kMany = 7;  // in a short list a field may be missing by right
  if (entries.size() < kMany) return "";
  std::map<std::string_view, size_t> times;
  for (auto& entry : entries)
    if (auto* fields = entry.if_object())
      for (auto& field : *fields) ++times[field.key()];
  for (auto& [field, number] : times)
    for (auto& entry : entries)
      if (number + 1 == entries.size() && entry.is_object() && !entry.get_object().contains(field))
        return fmt::format("{}: needs \"{}\"", TitleOf(entry.get_object()), field);
  return "";
}

}  // namespace

std::string SlipIn(const json::value& data) {
  std::string slip = data.is_array() ? SlipOf(data.get_array()) : "";
  auto look = [&](const json::value& inner) {
    if (slip.empty()) slip = SlipIn(inner);
  };
  if (auto* entries = data.if_array())
    for (auto& entry : *entries) look(entry);
  if (auto* fields = data.if_object())
    for (auto& field : *fields) look(field.value());
  return slip;
}

}  // namespace citywalk::backend
