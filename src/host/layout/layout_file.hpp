#pragma once
#include <functional>
#include <map>
#include <memory>
#include <pugixml.hpp>
#include <string>

namespace citywalk {

// One XML file with its text, which tells the lines.
struct LayoutFile {
  std::string Name, Text;
  pugi::xml_document Xml;

  // Empty, with a line in the log, when it isn't XML.
  static std::shared_ptr<LayoutFile> Parse(std::string name, std::string text);
  std::string PlaceAt(std::ptrdiff_t offset) const;  // "LoginGui.xml:12"
};
// Null for an unknown name.
using FindLayoutFile = std::function<std::shared_ptr<LayoutFile>(const std::string& name)>;

// What the file "style" defines for all layouts.
struct LayoutStyle {
  explicit LayoutStyle(std::shared_ptr<LayoutFile> file);

  std::shared_ptr<LayoutFile> File;
  std::map<std::string, std::string, std::less<>> Values;    // colours and sizes
  std::map<std::string, pugi::xml_node, std::less<>> Texts;  // attributes that go by one name
  std::map<std::string, pugi::xml_node, std::less<>> Templates;
};

}  // namespace citywalk
