#include "host/journey/sight.hpp"

#include <charconv>
#include <cmath>
#include <ranges>

#include "host/base/utf16.hpp"
#include "host/drawing/screen.hpp"
#include "host/host.hpp"
#include "host/input/input.hpp"
#include "host/space/camera_view.hpp"
#include "host/space/flat_body.hpp"
#include "host/space/mesh_renderer.hpp"
#include "host/text/label.hpp"

namespace citywalk::sight {
namespace {

struct Name {
  std::vector<std::string_view> path;  // the node's own name last
  int number = 0;                      // in tree order, from 1; 0: the frontmost
};

Name Read(std::string_view text) {
  Name name;
  if (size_t bracket = text.rfind('['); bracket != text.npos && text.ends_with(']')) {
    std::from_chars(text.data() + bracket + 1, text.data() + text.size() - 1, name.number);
    if (name.number > 0) text = text.substr(0, bracket);
  }
  for (auto part : text | std::views::split('/')) name.path.emplace_back(part.begin(), part.end());
  return name;
}

bool Fits(const Node* node, const Name& name) {
  for (auto part : name.path | std::views::reverse) {
    if (!node || node->Name() != part) return false;
    node = node->Parent();
  }
  return true;
}

bool InWindow(const SeenGraphic& seen) {
  Rect box = seen.ToCanvas.Around(seen.Graphic->Bounds());
  return seen.Alpha > 0.01f && !Intersection(box, seen.Clip).Empty();
}

// A body in space, and where the visitor sees it.
template <class Body>
Node* FindBody(const Name& name) {
  for (auto& body : Body::All())
    if (Fits(&body->node(), name)) return &body->node();
  return nullptr;
}

std::optional<glm::vec2> CenterOfBody(const Node& node) {
  if (!node.Get<MeshRenderer>() && !node.Get<FlatBody>()) return {};
  for (const SeenGraphic& seen : host().Screen.Seen())
    if (auto* view = dynamic_cast<CameraView*>(seen.Graphic.Get()); view && view->Shows(node))
      return host().Screen.ToWorld(view->camera->WorldToScreenPoint(node.Position()));
  return {};
}

// The words without their markup.
std::string PlainText(const Label& label) {
  std::string plain;
  for (const TextGlyph& glyph : label.Layout().Glyphs) AppendCharacter(plain, glyph.Character);
  return plain;
}

// Given in the order in which they are drawn, which isn't that of a list's rows
Node* Choose(const std::vector<Node*>& found) {
  auto place = [](Node* node) {
    glm::vec2 at = CenterOf(*node);
    return std::pair(-std::round(at.y), at.x);
  };
  Node* first = nullptr;
  for (Node* node : found)
    if (Reached(*node) && (!first || place(node) < place(first))) first = node;
  return first || found.empty() ? first : found.back();
}

std::vector<Label*> Labels() {
  std::vector<Label*> labels;
  for (const SeenGraphic& seen : host().Screen.Seen())
    if (auto* label = dynamic_cast<Label*>(seen.Graphic.Get()); label && InWindow(seen))
      labels.push_back(label);
  return labels;
}

}  // namespace

Node* Find(std::string_view text) {
  Name name = Read(text);
  std::vector<Node*> found;
  for (const SeenGraphic& seen : host().Screen.Seen()) {
    if (!InWindow(seen)) continue;
    for (Node* node = &seen.Graphic->node(); node; node = node->Parent())
      if (Fits(node, name) && std::ranges::find(found, node) == found.end()) found.push_back(node);
  }
  if (found.empty()) {
    Node* body = FindBody<MeshRenderer>(name);
    return body ? body : FindBody<FlatBody>(name);
  }
  if (!name.number) return Choose(found);
  if (name.number > static_cast<int>(found.size())) return nullptr;
  std::vector<Node*> ordered;
  auto walk = [&](auto& self, Node& node) -> void {
    if (std::ranges::find(found, &node) != found.end()) ordered.push_back(&node);
    for (auto& child : node.Children()) self(self, *child);
  };
  walk(walk, host().Root);
  return ordered[name.number - 1];
}

Label* FindText(std::string_view text) {
  std::vector<Node*> exact, containing;
  for (Label* label : Labels()) {
    std::string plain = PlainText(*label);
    if (plain == text) exact.push_back(&label->node());
    if (plain.find(text) != plain.npos) containing.push_back(&label->node());
  }
  Node* found = Choose(exact.empty() ? containing : exact);
  return found ? found->Get<Label>() : nullptr;
}

std::vector<std::string> Texts() {
  std::vector<std::string> texts;
  for (Label* label : Labels())
    if (std::string plain = PlainText(*label); !plain.empty()) texts.push_back(plain);
  return texts;
}

glm::vec2 CenterOf(const Node& node) {
  if (auto center = CenterOfBody(node)) return *center;
  auto corners = node.WorldCorners();
  Rect box = Union(Between(corners[0], corners[2]), Between(corners[2], corners[0]));
  Rect canvas = host().Root.LocalRect();
  for (const SeenGraphic& seen : host().Screen.Seen())
    if (seen.Graphic->node().IsBelow(node))
      return Intersection(box, Intersection(canvas, seen.Clip)).Center();
  return Intersection(box, canvas).Center();
}

bool Reached(const Node& node) {
  Node* hit = host().Input.NodeAt(CenterOf(node));
  return hit && (hit->IsBelow(node) || node.IsBelow(*hit));
}

std::string PathOf(const Node* node) {
  if (!node) return "nothing";
  std::string path = node->Name();
  for (node = node->Parent(); node && node->Parent(); node = node->Parent()) path = node->Name() + "/" + path;
  return path;
}

}  // namespace citywalk::sight
