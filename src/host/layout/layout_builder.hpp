#pragma once
#include <stdexcept>

#include "host/layout/layout_place.hpp"
#include "host/layout/layout_templates.hpp"

namespace citywalk {

class NodeRef;

// Makes nodes of plain elements: first the whole tree with its components, then the fields, since these may
// refer to any node. A mistake costs the attribute or element that it stands in.
class LayoutBuilder {
 public:
  LayoutBuilder(const LayoutStyle& style, const LayoutTemplates& places) : style_(style), places_(places) {}
  std::unique_ptr<Node> Build(pugi::xml_node root, const std::string& name);

 private:
  struct Mistake : std::runtime_error {
    using std::runtime_error::runtime_error;
  };
  struct Made {
    pugi::xml_node Element;
    citywalk::Node* Node;
    bool Whole;  // all its components are known
  };

  // The tree
  void grow(pugi::xml_node element, Node& node, NodeRef& keys);
  bool addComponents(pugi::xml_node element, Node& node);

  // The fields
  void setFields(const Made& made);
  void set(const Made& made, pugi::xml_attribute attribute, LayoutPlace& place);
  void setOnNode(Node& node, std::string_view name, std::string_view text, LayoutPlace& place);
  void addRecord(Node& node, pugi::xml_node element);
  void addElement(const FieldType& type, void* field, Node& near, pugi::xml_node element);
  void fillRecord(const RecordType& type, void* record, Node& near, pugi::xml_node element);
  void read(const FieldType& type, void* field, std::string_view text, Node& near);
  void aim(const FieldType& type, AnyRef& reference, std::string_view path, Node& near);
  void aimByKey(Node& node);
  std::string withNamedValues(std::string_view text) const;

  // Runs a step; what is wrong is logged with its place.
  template <class Step>
  void guard(pugi::xml_node element, Step&& step);

  const LayoutStyle& style_;
  const LayoutTemplates& places_;
  std::vector<Made> made_;
};

}  // namespace citywalk
