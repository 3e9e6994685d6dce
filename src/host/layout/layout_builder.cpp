/*
 * Turns expanded layout XML into a tree of nodes in rounds that share made_, the list of what was
 * made from which element. grow makes nodes, components and key tables and fills the list;
 * setFields then reads attributes and record elements; aimByKey comes last, since it leaves alone
 * what an attribute has aimed. Text becomes a value in read, which hands references to aim. The
 * steps below setFields throw a Mistake, and guard logs it so that the next one can go on.
 */
#include "host/layout/layout_builder.hpp"

#include "host/base/log.hpp"
#include "host/stage/node_ref.hpp"

namespace citywalk {
namespace {

// What a node takes itself besides the lengths of LayoutPlace. "name" and "key" stand here only so
// that set accepts them; grow has used them by then.
constexpr std::string_view kOnNode[] = {"name",  "key",    "active", "layer", "alpha",  "scale",
                                        "angle", "angles", "z",      "pivot", "anchors"};

bool IsOnNode(std::string_view name) { return LayoutPlace::Knows(name) || std::ranges::count(kOnNode, name); }

std::string_view Trim(std::string_view text) {
  while (text.starts_with(' ')) text.remove_prefix(1);
  while (text.ends_with(' ')) text.remove_suffix(1);
  return text;
}

std::string Wanted(const FieldType& type) {
  switch (type.Kind) {
    case FieldKind::Flag:
      return "neither true nor false";
    case FieldKind::Whole:
      return "no whole number that fits";
    case FieldKind::Fraction:
      return "no number";
    case FieldKind::Vector:
      return fmt::format("no row of {} numbers", type.Size / sizeof(float));
    case FieldKind::Choice: {
      std::string names;
      for (auto& name : type.Names()) names += (names.empty() ? "none of " : ", ") + std::string(name.Text);
      return names;
    }
    default:
      return "not understood here";
  }
}

// The node itself, or the first of its components that fits.
bool AimAt(Node& found, const FieldType& type, AnyRef& reference) {
  // The node wins over its components, and an earlier component over a later one. When nothing
  // fits, the reference stays as it was.
  Object* fitting = type.Fits(found) ? &found : nullptr;
  for (auto& component : found.Components())
    if (!fitting && type.Fits(*component)) fitting = component.get();
  if (fitting) reference.Aim(fitting);
  return fitting;
}

}  // namespace

template <class Step>
void LayoutBuilder::guard(pugi::xml_node element, Step&& step) {
  // Only Mistake is caught; any other exception leaves Build. What the step did before it threw
  // stays done.
  try {
    step();
  } catch (const Mistake& mistake) {
    LogError("{}: {}", places_.PlaceOf(element), mistake.what());
  }
}

std::unique_ptr<Node> LayoutBuilder::Build(pugi::xml_node root, const std::string& name) {
  // made_ keeps plain pointers and isn't emptied, so one builder is good for one Build. The root
  // gets its NodeRef before grow, which needs a table for keys from the start.
  auto node = std::make_unique<Node>(name);
  grow(root, *node, node->Add<NodeRef>());
  for (const Made& made : made_) setFields(made);
  for (const Made& made : made_) aimByKey(*made.Node);
  return node;
}

void LayoutBuilder::grow(pugi::xml_node element, Node& node, NodeRef& keys) {
  pugi::xml_attribute name = element.attribute("name"), key = element.attribute("key");
  if (name || key) node.SetName((name ? name : key).value());
  if (key) {
    if (std::ranges::count(keys.Names, std::string_view(key.value())))
      LogError("{}: the key {} is taken", places_.PlaceOf(element), key.value());
    keys.Set(key.value(), &node);
  }
  made_.push_back({element, &node, addComponents(element, node)});

  // A NodeRef among the components opens a new table for the nodes below, so addComponents must
  // have run. The node's own key has gone into the table passed in.
  NodeRef* own_keys = node.Get<NodeRef>();
  for (pugi::xml_node child : element) {
    if (!IsNodeElement(child)) continue;
    std::string_view names = child.name();
    grow(child, node.Add(std::string(names.substr(0, names.find('.')))), own_keys ? *own_keys : keys);
  }
}

bool LayoutBuilder::addComponents(pugi::xml_node element, Node& node) {
  bool whole = true;
  for (auto& name : SplitNames(element.name())) {
    // "Node" asks for no component, and the root has its NodeRef from Build already.
    if (name == "Node" || (name == "NodeRef" && node.Get<NodeRef>())) continue;
    if (const ComponentType* type = ComponentType::Find(name)) {
      node.Add(type->Make());
      continue;
    }
    LogError("{}: no component or template is called {}", places_.PlaceOf(element), name);
    whole = false;
  }
  return whole;
}

void LayoutBuilder::setFields(const Made& made) {
  // Gathers lengths over all attributes, as one alone doesn't tell the rectangle. Apply follows
  // the loop because it also reads the pivot, which may stand anywhere in the element. It runs
  // without lengths too, and the node then fills its parent.
  LayoutPlace place;
  for (pugi::xml_attribute attribute : made.Element.attributes())
    guard(made.Element, [&] { set(made, attribute, place); });
  place.Apply(*made.Node);
  for (pugi::xml_node child : made.Element)
    if (!IsNodeElement(child)) guard(child, [&] { addRecord(*made.Node, child); });
}

void LayoutBuilder::set(const Made& made, pugi::xml_attribute attribute, LayoutPlace& place) {
  // A prefix picks the owner: Node.alpha looks only at the node. Without one, everything that
  // knows the name counts, and two fits are a mistake.
  std::string_view name = attribute.name(), text = attribute.value(), owner;
  if (auto dot = name.find('.'); dot != name.npos) {
    owner = name.substr(0, dot);
    name.remove_prefix(dot + 1);
  }
  bool on_node = IsOnNode(name) && (owner.empty() || owner == "Node");
  int fits = on_node;
  Component* component = nullptr;
  for (auto& each : made.Node->Components()) {
    if (!owner.empty() && owner != each->Type().Name) continue;
    // Every component takes "enabled", so a node with two of them needs the prefix.
    if (name != "enabled" && !each->Type().Fields().Find(name)) continue;
    component = each.get();
    ++fits;
  }
  if (fits > 1)
    throw Mistake(
        fmt::format("{} fits several things here: write {}.{}", name, component->Type().Name, name));
  // When a component's name was unknown, the field may have been meant for it, and that mistake is
  // in the log already.
  if (fits == 0 && made.Whole) throw Mistake(fmt::format("nothing here has a field {}", attribute.name()));

  if (on_node) return setOnNode(*made.Node, name, text, place);
  if (!component) return;
  const ComponentType& type = component->Type();
  if (name == "enabled") {
    bool enabled = true;
    read(kFieldType<bool>, &enabled, text, *made.Node);
    component->SetEnabled(enabled);
  } else {
    const Field& field = *type.Fields().Find(name);
    read(*field.Type, field.In(type.FieldsOf(*component)), text, *made.Node);
  }
}

void LayoutBuilder::setOnNode(Node& node, std::string_view name, std::string_view text, LayoutPlace& place) {
  // T follows from the argument: value(true) reads a flag, value(0) a whole number. A text that
  // doesn't read throws before the setter is called.
  auto value = [&]<class T>(T into) {
    read(kFieldType<T>, &into, text, node);
    return into;
  };
  if (name == "name" || name == "key") return;
  if (name == "active") return node.SetActive(value(true));
  if (name == "layer") return node.SetLayer(value(0));
  if (name == "scale") return node.SetLocalScale(value(glm::vec3(1)));
  if (name == "angles") return node.SetLocalAngles(value(glm::vec3(0)));
  if (name == "pivot") return node.SetPivot(value(glm::vec2(0)));
  if (name == "anchors") return place.SetAnchors(value(glm::vec4(0)));
  // Only single numbers are left. place.Set needs a name that LayoutPlace knows, which IsOnNode
  // has made sure of.
  float number = value(0.0f);
  if (name == "alpha") return node.SetAlpha(number);
  if (name == "angle") return node.SetRotation(number);
  if (name == "z") return node.SetLocalPosition({0, 0, number});
  if (!place.Set(name, number)) throw Mistake(fmt::format("{} is one length too many", name));
}

void LayoutBuilder::addRecord(Node& node, pugi::xml_node element) {
  // The first component with such a field gets the record; unlike in set, a second one is no
  // mistake.
  for (auto& component : node.Components()) {
    const ComponentType& type = component->Type();
    if (const Field* field = type.Fields().FindLoosely(element.name()))
      return addElement(*field->Type, field->In(type.FieldsOf(*component)), node, element);
  }
  throw Mistake(fmt::format("nothing here has a list {}", element.name()));
}

void LayoutBuilder::addElement(const FieldType& type, void* field, Node& near, pugi::xml_node element) {
  // A list grows by one and its new element is filled by the same rules, so two XML elements of
  // one name add two entries. Maps and plain values take the element's text.
  if (type.Kind == FieldKind::Record) return fillRecord(type.Record(), field, near, element);
  if (!type.Element || type.Kind == FieldKind::Map) return read(type, field, element.child_value(), near);
  type.Add(field, {}, [&](void* added) {
    addElement(*type.Element, added, near, element);
    return true;
  });
}

void LayoutBuilder::fillRecord(const RecordType& type, void* record, Node& near, pugi::xml_node element) {
  for (pugi::xml_attribute attribute : element.attributes())
    guard(element, [&] {
      const Field* field = type.Find(attribute.name());
      if (!field) throw Mistake(fmt::format("{} has no field {}", element.name(), attribute.name()));
      read(*field->Type, field->In(record), attribute.value(), near);
    });
  for (pugi::xml_node child : element)
    guard(child, [&] {
      const Field* field = type.FindLoosely(child.name());
      if (!field) throw Mistake(fmt::format("{} has no list {}", element.name(), child.name()));
      addElement(*field->Type, field->In(record), near, child);
    });
}

void LayoutBuilder::read(const FieldType& type, void* field, std::string_view text, Node& near) {
  if (type.Kind == FieldKind::Reference) return aim(type, *static_cast<AnyRef*>(field), text, near);
  if (type.Kind == FieldKind::List || type.Kind == FieldKind::Optional) {
    // Cleared first: an attribute replaces what was there, while addElement adds to it.
    type.Clear(field, 0);
    while (!text.empty()) {
      // In "3, 4" the first round adds 3 and drops two characters, and Trim takes the space before
      // 4. An optional takes the whole text, commas included. Empty text adds nothing.
      std::size_t end = type.Kind == FieldKind::List ? std::min(text.find(','), text.size()) : text.size();
      type.Add(field, {}, [&](void* element) {
        read(*type.Element, element, Trim(text.substr(0, end)), near);
        return true;
      });
      text.remove_prefix(std::min(end + 1, text.size()));
    }
    return;
  }
  if (ReadField(type, field, text)) return;
  // Names from the style are tried only when the text doesn't read as it stands.
  if (std::string named = withNamedValues(text); named != text && ReadField(type, field, named)) return;
  throw Mistake(fmt::format("\"{}\" is {}", text, Wanted(type)));
}

// "0 margin" becomes "0 32".
std::string LayoutBuilder::withNamedValues(std::string_view text) const {
  std::string replaced;
  while (true) {
    // Each word is looked up once, so a value put in isn't itself replaced. Unknown words stay.
    std::size_t end = std::min(text.find(' '), text.size());
    auto named = style_.Values.find(text.substr(0, end));
    replaced += named == style_.Values.end() ? text.substr(0, end) : named->second;
    if (end == text.size()) return replaced;
    replaced += ' ';
    text.remove_prefix(end + 1);
  }
}

// The nearest node that knows the path, or has it as a key: this one, or one that holds it.
void LayoutBuilder::aim(const FieldType& type, AnyRef& reference, std::string_view path, Node& near) {
  Node* found = path == "." ? &near : nullptr;
  // At each level the path is tried before the keys, and a nearer match ends the search, even one
  // by key. The topmost node also answers to its own name.
  for (Node* at = &near; at && !found; at = at->Parent()) {
    found = !at->Parent() && at->Name() == path ? at : at->Find(path);
    if (NodeRef* keys = at->Get<NodeRef>(); keys && !found) found = keys->FindLoosely(path);
  }
  if (!found) throw Mistake(fmt::format("no node is called {} from here", path));

  if (!AimAt(*found, type, reference))
    throw Mistake(fmt::format("{} has no component of the kind wanted here", path));
}

// A reference that the layout doesn't set takes the node whose key is the field's name, where one stands in
// the look-up table beside it.
void LayoutBuilder::aimByKey(Node& node) {
  NodeRef* keys = node.Get<NodeRef>();
  for (auto& component : node.Components()) {
    const ComponentType& type = component->Type();
    // Only fields that are references themselves are tried, not those inside lists or records. The
    // tables of nodes further up aren't asked.
    for (const Field& field : type.Fields().Fields) {
      if (field.Type->Kind != FieldKind::Reference) continue;
      auto& reference = *static_cast<AnyRef*>(field.In(type.FieldsOf(*component)));
      if (reference.Target()) continue;
      Node* found = keys ? keys->FindLoosely(field.Name) : nullptr;
      if (!found || !AimAt(*found, *field.Type, reference))
        reference.LeaveEmpty(type.Name, field.Name.data());
    }
  }
}

}  // namespace citywalk
