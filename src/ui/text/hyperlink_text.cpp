#include "ui/text/hyperlink_text.hpp"

namespace citywalk {
HOST_COMPONENT(HyperlinkText);
}  // namespace citywalk
