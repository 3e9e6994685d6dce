#pragma once
#include "host/text/label.hpp"

namespace citywalk {

// A text with links, such as "我已阅读<a href=Law>用户协议</a>". A tap on one tells its name: "Law".
class HyperlinkText : public LinkLabel {
 public:
  HyperlinkText() { linkColor = {0x2E, 0xBE, 0xB5}; }
  Event<const std::string&>& onHrefClick = onLinkClick;
  FIELDS(HyperlinkText, LinkLabel)
};

}  // namespace citywalk
