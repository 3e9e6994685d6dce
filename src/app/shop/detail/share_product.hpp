#pragma once
#include "app/rewards/sharing/third_share_gui.hpp"

namespace citywalk {

// Offers a product to a friend at WeChat: a card with its first picture, which leads to a page of the
// mini-program. The sheet lies over `page`; none without a picture.
Task<Ref<ThirdShareGui>> ShareProduct(Scope& showing, Ref<Node> page, std::string name,
                                      std::vector<std::string> gallery, std::string miniPage);

}  // namespace citywalk
