#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "host/stage/node.hpp"

namespace citywalk {

class Label;

// What a visitor sees right now, for journeys: nodes by name and labels by text.
namespace sight {

// The frontmost shown node of this name or path ("MainFooter/Center"), or the n-th in tree order ("Row[2]").
Node* Find(std::string_view name);
// The label with exactly this text, else the first that contains it.
Label* FindText(std::string_view text);
std::vector<std::string> Texts();

// The middle of what can be seen of a node.
glm::vec2 CenterOf(const Node& node);
// "Screen/List/Row": for messages.
std::string PathOf(const Node* node);

}  // namespace sight
}  // namespace citywalk
