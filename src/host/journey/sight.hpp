#pragma once
#include <string>
#include <string_view>
#include <vector>

#include "host/stage/node.hpp"

namespace citywalk {

class Label;

// What a visitor sees right now, for journeys: nodes by name and labels by text. Of several it is the
// topmost that a finger reaches, else the frontmost.
namespace sight {

// By its name or path ("MainFooter/Center"); "Row[2]" is the second one in tree order.
Node* Find(std::string_view name);
// The label with exactly this text, else one that contains it.
Label* FindText(std::string_view text);
std::vector<std::string> Texts();
// Whether a tap on its middle is for it.
bool Reached(const Node& node);

// The middle of what can be seen of a node.
glm::vec2 CenterOf(const Node& node);
// "Screen/List/Row": for messages.
std::string PathOf(const Node* node);

}  // namespace sight
}  // namespace citywalk
