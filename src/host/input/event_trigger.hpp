#pragma once
#include <string>
#include <vector>

#include "host/data/fields.hpp"
#include "host/input/pointer.hpp"

namespace citywalk {

enum class TriggerEvent {
  PointerDown,
  PointerUp,
  PointerClick,
  PointerExit,
  BeginDrag,
  Drag,
  EndDrag,
  Select,
  Deselect
};
BOOST_DESCRIBE_ENUM(TriggerEvent, PointerDown, PointerUp, PointerClick, PointerExit, BeginDrag, Drag, EndDrag,
                    Select, Deselect)

// What a layout wants done at an event: an operation of a component, by name.
struct TriggerEntry {
  TriggerEvent event = TriggerEvent::PointerClick;
  Ref<Node> node;  // the trigger's own when none is set
  std::string calls;
};
BOOST_DESCRIBE_STRUCT(TriggerEntry, (), (event, node, calls))

// Receives every pointer, drag and selection event of its node and runs the layout's entries for it. A
// derived listener that overrides an event decides whether they run, by calling this one's.
class EventTrigger : public Component, public PointerHandler, public DragHandler, public SelectHandler {
 public:
  std::vector<TriggerEntry> entries;
  FIELDS(EventTrigger, Component, entries)

  void OnPointerDown(const PointerEvent&) override { run(TriggerEvent::PointerDown); }
  void OnPointerUp(const PointerEvent&) override { run(TriggerEvent::PointerUp); }
  void OnPointerClick(const PointerEvent&) override { run(TriggerEvent::PointerClick); }
  void OnPointerExit(const PointerEvent&) override { run(TriggerEvent::PointerExit); }
  void OnBeginDrag(const PointerEvent&) override { run(TriggerEvent::BeginDrag); }
  void OnDrag(const PointerEvent&) override { run(TriggerEvent::Drag); }
  void OnEndDrag(const PointerEvent&) override { run(TriggerEvent::EndDrag); }
  void OnSelect() override { run(TriggerEvent::Select); }
  void OnDeselect() override { run(TriggerEvent::Deselect); }

 private:
  void run(TriggerEvent event);
};

}  // namespace citywalk
