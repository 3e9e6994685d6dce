/*
 * Turns edge, size and shift attributes into a node's anchors, size and position. Set gathers the
 * values of each axis, and Apply computes from them once all are in. HasRoom counts the lengths on
 * an XML element in the same way, before there is a node.
 */
#include "host/layout/layout_place.hpp"

namespace citywalk {
namespace {

// Keep the order of parts in Set, which is indexed by this.
enum class Part { Low, High, Size, Shift };
struct Meaning {
  const char* Name;
  int Axis;
  citywalk::Part Part;
};
constexpr Meaning kMeanings[] = {
    {"left", 0, Part::Low},   {"right", 0, Part::High}, {"width", 0, Part::Size},  {"x", 0, Part::Shift},
    {"bottom", 1, Part::Low}, {"top", 1, Part::High},   {"height", 1, Part::Size}, {"y", 1, Part::Shift},
};

const Meaning* MeaningOf(std::string_view name) {
  auto found = std::ranges::find_if(kMeanings, [&](auto& each) { return each.Name == name; });
  return found == std::end(kMeanings) ? nullptr : found;
}

}  // namespace

bool LayoutPlace::Knows(std::string_view attribute) { return MeaningOf(attribute); }

bool LayoutPlace::IsEdge(std::string_view attribute) {
  auto* meaning = MeaningOf(attribute);
  return meaning && (meaning->Part == Part::Low || meaning->Part == Part::High);
}

bool LayoutPlace::HasRoom(pugi::xml_node element, std::string_view attribute) {
  auto* meaning = MeaningOf(attribute);
  // A shift only moves the node, so it takes up none of the two lengths.
  if (!meaning || meaning->Part == Part::Shift) return true;
  return std::ranges::count_if(element.attributes(), [&](pugi::xml_attribute each) {
           std::string_view name = each.name();
           auto* given = MeaningOf(name.starts_with("Node.") ? name.substr(5) : name);
           return given && given->Axis == meaning->Axis && given->Part != Part::Shift;
         }) < 2;
}

bool LayoutPlace::Set(std::string_view attribute, float value) {
  // The name must be one that Knows accepts, since meaning isn't checked. A third length is taken
  // back, so the two before it hold.
  auto* meaning = MeaningOf(attribute);
  Axis& axis = axes_[meaning->Axis];
  std::optional<float>* parts[] = {&axis.Low, &axis.High, &axis.Size, &axis.Shift};
  auto& part = *parts[static_cast<int>(meaning->Part)];
  part = value;
  if (!axis.Low || !axis.High || !axis.Size) return true;
  part.reset();
  return false;
}

void LayoutPlace::Apply(Node& node) const {
  glm::vec2 min{0}, max{0}, delta{0}, position{0}, pivot = node.Pivot();
  for (int i = 0; i < 2; ++i) {
    const Axis& axis = axes_[i];
    float low = axis.Low.value_or(0), high = axis.High.value_or(0);
    delta[i] = axis.Size.value_or(0);
    // With anchors given, edges don't count, only size and shift.
    if (anchors_) {
      min[i] = (*anchors_)[i];
      max[i] = (*anchors_)[i + 2];
    } else if (!axis.Size) {
      // Left 10 and right 30 with pivot 0.5 give a delta of -40 and a position of 5 - 15 = -10.
      max[i] = 1;
      delta[i] = -low - high;
      position[i] = low * (1 - pivot[i]) - high * pivot[i];
    } else if (axis.Low) {
      // Left 10, width 100 and pivot 0.5 give 60.
      position[i] = low + delta[i] * pivot[i];
    } else if (axis.High) {
      min[i] = max[i] = 1;
      position[i] = -high - delta[i] * (1 - pivot[i]);
    } else {
      min[i] = max[i] = 0.5f;
      position[i] = delta[i] * (pivot[i] - 0.5f);
    }
    position[i] += axis.Shift.value_or(0);
  }
  node.SetAnchors(min, max);
  node.SetSizeDelta(delta);
  node.SetAnchoredPosition(position);
}

}  // namespace citywalk
