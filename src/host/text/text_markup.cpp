#include "host/text/text_markup.hpp"

#include <algorithm>
#include <charconv>

namespace citywalk {
namespace {

constexpr float kLargestSize = 500;
constexpr std::size_t kLongestTag = 1000;
constexpr std::size_t kDeepest = 16;

enum class Kind { Bold, Italic, Size, Color, Link };

struct Tag {
  citywalk::Kind Kind;
  bool Opens;
  std::string_view Value = {};
  std::size_t Begin = 0, End = 0;  // in the text
  bool Paired = false;
  int Link = -1;
};

std::string_view WithoutQuotes(std::string_view value) {
  if (value.size() >= 2 && (value[0] == '"' || value[0] == '\'') && value.back() == value[0])
    return value.substr(1, value.size() - 2);
  return value;
}

std::optional<float> ReadSize(std::string_view value) {
  float size = 0;
  auto end = value.data() + value.size();
  auto [stop, error] = std::from_chars(value.data(), end, size);
  if (error != std::errc() || stop != end || !(size >= 1 && size <= kLargestSize)) return {};
  return size;
}

bool Fits(Kind kind, std::string_view value) {
  if (kind == Kind::Size) return ReadSize(value).has_value();
  if (kind == Kind::Color) return ParseColor(value).has_value();
  return !value.empty();
}

// The tag whose inside this is, if it is one.
std::optional<Tag> ReadTag(std::string_view inside) {
  static constexpr std::pair<std::string_view, Tag> plain[] = {
      {"b", {Kind::Bold, true}},     {"/b", {Kind::Bold, false}},    {"i", {Kind::Italic, true}},
      {"/i", {Kind::Italic, false}}, {"/size", {Kind::Size, false}}, {"/color", {Kind::Color, false}},
      {"/a", {Kind::Link, false}},
  };
  static constexpr std::pair<std::string_view, Kind> valued[] = {
      {"size=", Kind::Size}, {"color=", Kind::Color}, {"a href=", Kind::Link}};
  for (auto& [name, tag] : plain)
    if (inside == name) return tag;
  for (auto& [name, kind] : valued) {
    if (!inside.starts_with(name)) continue;
    auto value = WithoutQuotes(inside.substr(name.size()));
    if (Fits(kind, value)) return Tag{kind, true, value};
  }
  return {};
}

// All tags that have a partner, in their order.
std::vector<Tag> FindTags(std::string_view text) {
  std::vector<Tag> tags;
  std::vector<std::size_t> open[5];
  for (auto begin = text.find('<'); begin != text.npos; begin = text.find('<', begin + 1)) {
    auto inside = text.substr(begin + 1, kLongestTag);
    auto length = inside.find_first_of("<>\n");
    if (length == inside.npos || inside[length] != '>') continue;
    auto tag = ReadTag(inside.substr(0, length));
    if (!tag) continue;
    tag->Begin = begin;
    tag->End = begin + length + 2;
    auto& waiting = open[static_cast<int>(tag->Kind)];
    if (tag->Opens && waiting.size() < kDeepest) {
      waiting.push_back(tags.size());
    } else if (!tag->Opens && !waiting.empty()) {
      tags[waiting.back()].Paired = tag->Paired = true;
      waiting.pop_back();
    }
    tags.push_back(*tag);
  }
  std::erase_if(tags, [](const Tag& tag) { return !tag.Paired; });
  return tags;
}

void Apply(const Tag& tag, TextLook& look) {
  switch (tag.Kind) {
    case Kind::Bold:
      look.Bold = true;
      break;
    case Kind::Italic:
      look.Italic = true;
      break;
    case Kind::Size:
      look.Size = *ReadSize(tag.Value);
      break;
    case Kind::Color:
      look.Color = ParseColor(tag.Value);
      break;
    case Kind::Link:
      look.Link = tag.Link;
      break;
  }
}

}  // namespace

MarkedText ReadMarkup(std::string_view text, const TextLook& look) {
  MarkedText result;
  std::vector<Tag> open;
  TextLook now = look;
  std::size_t begin = 0;
  auto addUpTo = [&](std::size_t end) {
    if (end > begin) result.Pieces.push_back({text.substr(begin, end - begin), now});
  };
  for (auto& tag : FindTags(text)) {
    addUpTo(tag.Begin);
    begin = tag.End;
    if (tag.Opens) {
      open.push_back(tag);
      if (tag.Kind == Kind::Link) {
        open.back().Link = static_cast<int>(result.Links.size());
        result.Links.emplace_back(tag.Value);
      }
    } else {  // tags may close in another order than they opened
      auto opener =
          std::find_if(open.rbegin(), open.rend(), [&](auto& each) { return each.Kind == tag.Kind; });
      open.erase(std::next(opener).base());
    }
    now = look;
    for (auto& each : open) Apply(each, now);
  }
  addUpTo(text.size());
  return result;
}

}  // namespace citywalk
