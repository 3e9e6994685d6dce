#pragma once
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "host/base/color.hpp"

namespace citywalk {

// How a piece of a text looks, as far as its markup says so.
struct TextLook {
  float Size = 0;
  bool Bold = false, Italic = false;
  std::optional<citywalk::Color> Color;  // none: the label's
  int Link = -1;                         // place among the text's links

  bool operator==(const TextLook&) const = default;
};

// A text cut at its tags. The pieces point into the text.
struct MarkedText {
  struct Piece {
    std::string_view Text;
    TextLook Look;
  };
  std::vector<Piece> Pieces;
  std::vector<std::string> Links;  // what their href says
};

// Knows <b>, <i>, <size=n>, <color=…> and <a href=…>, nested in any order, values with or without quotes.
// Whatever else stands between < and > is text, and so is a tag without its partner.
MarkedText ReadMarkup(std::string_view text, const TextLook& look);

}  // namespace citywalk
