#include "host/layout/layout.hpp"

#include "host/base/log.hpp"
#include "host/layout/layout_builder.hpp"

namespace citywalk {

Layouts::Layouts(Source source) : source_(std::move(source)) {}
Layouts::~Layouts() = default;

std::unique_ptr<Node> Layouts::Load(const std::string& name) {
  auto find = [this](const std::string& name) -> std::shared_ptr<LayoutFile> {
    auto text = source_(name);
    return text ? LayoutFile::Parse(name, std::move(*text)) : nullptr;
  };
  if (!style_) style_ = std::make_unique<LayoutStyle>(find("style"));

  auto file = find(name);
  if (!file) {
    LogError("no layout {}", name);
    return nullptr;
  }
  LayoutTemplates templates(*file, *style_, find);
  templates.Expand(file->Xml.document_element());
  pugi::xml_node root = file->Xml.document_element();
  return root ? LayoutBuilder(*style_, templates).Build(root, name) : nullptr;
}

}  // namespace citywalk
