/*
 * Rewrites a layout's XML in place until no styles, templates or includes are left in it. Expand
 * repeats expandOnce on an element, one replacement at a time, and then goes down to the children,
 * also those just brought in. fill does the work for templates and includes. places_ remembers
 * where elements were written, for messages; it points to the files, so others_ keeps included
 * ones alive.
 */
#include "host/layout/layout_templates.hpp"

#include "host/base/log.hpp"
#include "host/layout/layout_place.hpp"

namespace citywalk {
namespace {

constexpr int kMostElements = 5000, kDeepest = 50, kMostUses = 20;

std::vector<pugi::xml_node> ChildrenOf(pugi::xml_node element) { return {element.begin(), element.end()}; }

// What the element doesn't say itself, in front of what it says. Sizes come before edges, since two lengths
// along an axis are enough.
void Inherit(pugi::xml_node element, pugi::xml_node model) {
  for (bool edges : {false, true})
    for (pugi::xml_attribute each : model.attributes()) {
      std::string_view name = each.name();
      if (LayoutPlace::IsEdge(name) != edges || element.attribute(each.name())) continue;
      // An element of width 50 takes the model's left but then not its right, as two lengths are
      // there.
      if (!LayoutPlace::HasRoom(element, name)) continue;
      element.prepend_attribute(each.name()) = each.value();
    }
}

}  // namespace

bool IsNodeElement(pugi::xml_node element) {
  // Text has an empty name and so is no node. Without the cast a negative char would be undefined
  // for isupper.
  return std::isupper(static_cast<unsigned char>(*element.name()));
}

std::vector<std::string> SplitNames(std::string_view names) {
  std::vector<std::string> parts;
  for (std::size_t dot; (dot = names.find('.')) != names.npos; names.remove_prefix(dot + 1))
    parts.emplace_back(names.substr(0, dot));
  parts.emplace_back(names);
  return parts;
}

std::string LayoutTemplates::PlaceOf(pugi::xml_node element) const {
  auto known = places_.find(element.hash_value());
  return known == places_.end() ? file_.PlaceAt(element.offset_debug())
                                : known->second.File->PlaceAt(known->second.Offset);
}

void LayoutTemplates::Expand(pugi::xml_node element, int depth) {
  int uses = 0;
  while (uses < kMostUses && expandOnce(element)) ++uses;
  // A template may use itself, so the rounds on one element, the depth and the total have limits.
  // What reaches one is cut out, and only the first case is logged.
  if (uses == kMostUses || depth == kDeepest || ++elements_ > kMostElements) {
    if (!std::exchange(endless_, true)) LogError("{}: {} has no end", PlaceOf(element), element.name());
    element.parent().remove_child(element);
    return;
  }
  // Goes over a copy of the list, since Expand may remove the child.
  for (pugi::xml_node child : ChildrenOf(element))
    if (IsNodeElement(child)) Expand(child, depth + 1);
}

bool LayoutTemplates::expandOnce(pugi::xml_node element) {
  // Comes before templates, so that the element's style wins over what a template brings: Inherit
  // doesn't overwrite.
  if (element.attribute("style")) {
    useStyle(element);
    return true;
  }
  std::vector<std::string> names = SplitNames(element.name());
  for (auto name = names.begin(); name != names.end(); ++name) {
    auto found = style_.Templates.find(*name);
    if (found == style_.Templates.end() && *name != "Include") continue;
    names.erase(name);
    std::string others;
    // Panel.Image, with a template Panel whose root is Node, becomes Node.Image.
    for (auto& other : names) others += "." + other;
    found == style_.Templates.end() ? useLayout(element, others)
                                    : useTemplate(element, found->second, others);
    return true;
  }
  return false;
}

void LayoutTemplates::useStyle(pugi::xml_node element) {
  std::string name = element.attribute("style").value();
  // Taken off first, or the next round would use it again. A style may bring in another one, which
  // the next round then uses.
  element.remove_attribute("style");
  auto found = style_.Texts.find(name);
  if (found == style_.Texts.end())
    LogError("{}: no text style is called {}", PlaceOf(element), name);
  else
    Inherit(element, found->second);
}

void LayoutTemplates::useLayout(pugi::xml_node element, const std::string& other_names) {
  std::string name = element.attribute("layout").value();
  element.remove_attribute("layout");
  auto file = find_(name);
  if (!file) LogError("{}: no layout is called {}", PlaceOf(element), name);
  pugi::xml_node root = file ? file->Xml.document_element() : pugi::xml_node();
  // A missing layout leaves a plain node that keeps its own children.
  if (!root) return fill(element, {}, file_, {}, "Node" + other_names);

  if (!element.attribute("name"))
    element.append_attribute("name") = root.attribute("name").as_string(name.c_str());
  // NodeRef gives the included layout a key table of its own.
  fill(element, root, *file, {}, root.name() + std::string(".NodeRef") + other_names);
  others_.push_back(std::move(file));
}

void LayoutTemplates::useTemplate(pugi::xml_node element, pugi::xml_node found,
                                  const std::string& other_names) {
  Values values;
  for (pugi::xml_attribute parameter : found.attributes()) {
    pugi::xml_attribute given = element.attribute(parameter.name());
    // The template's attributes are its parameters with their defaults. One that the element gives
    // is taken off it, so that it isn't read as a field later.
    values[parameter.name()] = given ? given.value() : parameter.value();
    element.remove_attribute(given);
  }
  pugi::xml_node root = found.first_child();
  fill(element, root, *style_.File, values, root.name() + other_names);
}

// The element becomes what the model is, with its own attributes and children added. These go where the model
// says <Content/>, else to the end.
void LayoutTemplates::fill(pugi::xml_node element, pugi::xml_node model, const LayoutFile& file,
                           const Values& values, const std::string& names) {
  // Listed before the copy is added, which would else be among them.
  std::vector<pugi::xml_node> own = ChildrenOf(element);
  pugi::xml_node copy = element.append_copy(model);
  // Parameters are put in before Inherit hands the attributes on to the element.
  settle(copy, model, file, values);
  Inherit(element, copy);

  pugi::xml_node content =
      copy.find_node([](pugi::xml_node each) { return !std::strcmp(each.name(), "Content"); });
  // Children that are no nodes stay with the element as its records.
  for (pugi::xml_node child : own)
    if (content && IsNodeElement(child)) content.parent().insert_move_before(child, content);
  content.parent().remove_child(content);
  std::vector<pugi::xml_node> inner = ChildrenOf(copy);
  // Goes backwards, as each one is put in front of the last.
  for (std::size_t i = inner.size(); i-- > 0;) element.prepend_move(inner[i]);
  element.remove_child(copy);

  // Noted before set_name, after which pugixml may no longer know the offset. An element that was
  // itself copied keeps the place it has.
  places_.try_emplace(element.hash_value(), Place{&file_, element.offset_debug()});
  element.set_name(names.c_str());
}

void LayoutTemplates::settle(pugi::xml_node copy, pugi::xml_node model, const LayoutFile& file,
                             const Values& values) {
  places_[copy.hash_value()] = {&file, model.offset_debug()};
  for (pugi::xml_attribute attribute : copy.attributes()) {
    // The whole value must be the parameter: "$size" is replaced, "2 $size" isn't.
    if (*attribute.value() != '$') continue;
    auto value = values.find(attribute.value() + 1);
    if (value == values.end())
      LogError("{}: the template has no {}", PlaceOf(copy), attribute.value());
    else
      attribute = value->second.c_str();
  }
  // append_copy gave both the same children, so they go in step and one end is enough to test.
  for (auto from = model.begin(), to = copy.begin(); to != copy.end(); ++from, ++to)
    settle(*to, *from, file, values);
}

}  // namespace citywalk
