/*
 * Looks names up from front to back in two lists where the same index belongs together, so each
 * change of length has to be made to both. Among equal names the first wins.
 */
#include "host/stage/node_ref.hpp"

#include "host/base/log.hpp"

namespace citywalk {

HOST_COMPONENT(NodeRef);

std::ptrdiff_t NodeRef::placeOf(std::string_view name) const {
  auto found = std::ranges::find(Names, name);
  return found == Names.end() ? -1 : found - Names.begin();
}

Ref<Node> NodeRef::operator[](std::string_view name) const {
  auto place = placeOf(name);
  if (place >= 0) return Refs[place];
  LogError("{}没有定义", name);
  return nullptr;
}

// Compares byte by byte through tolower and, unlike the subscript operator, logs nothing on a
// miss.
Node* NodeRef::FindLoosely(std::string_view name) const {
  auto same = [](char a, char b) { return std::tolower(a) == std::tolower(b); };
  auto found = std::ranges::find_if(Names, [&](auto& each) { return std::ranges::equal(each, name, same); });
  return found == Names.end() ? nullptr : Refs[found - Names.begin()].Get();
}

void NodeRef::Set(std::string_view name, Node* node) {
  auto place = placeOf(name);
  if (place >= 0) {
    // A known name keeps its place and only gets another node.
    Refs[place] = node;
    return;
  }
  Names.emplace_back(name);
  Refs.emplace_back(node);
}

void NodeRef::Remove(std::string_view name) {
  auto place = placeOf(name);
  if (place < 0) return;
  Names.erase(Names.begin() + place);
  Refs.erase(Refs.begin() + place);
}

// An unknown name is ignored, and the entry keeps its index and its node.
void NodeRef::ChangeName(std::string_view name, std::string_view other) {
  auto place = placeOf(name);
  if (place >= 0) Names[place] = other;
}

void NodeRef::Clear() {
  Names.clear();
  Refs.clear();
}

}  // namespace citywalk
