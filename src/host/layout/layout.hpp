#pragma once
#include <functional>
#include <memory>
#include <optional>
#include <string>

#include "host/stage/node.hpp"

namespace citywalk {

struct LayoutStyle;

// Makes nodes of layouts written in XML. A mistake in one is logged with file and line and costs only the
// thing that it stands on.
class Layouts {
 public:
  // The XML of a layout, or nothing when there is none of this name. "style" holds the colours, sizes, styles
  // and templates that all others use by name.
  using Source = std::function<std::optional<std::string>(const std::string& name)>;
  explicit Layouts(Source source);
  ~Layouts();

  // Not yet in a tree. Null when there is no such layout, or it is no XML.
  std::unique_ptr<Node> Load(const std::string& name);

 private:
  Source source_;
  std::unique_ptr<LayoutStyle> style_;
};

}  // namespace citywalk
