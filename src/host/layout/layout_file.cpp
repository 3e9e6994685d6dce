/*
 * Parses one layout file and sorts the entries of the style file into values, texts and templates.
 * LayoutStyle keeps plain pugixml handles into File's document, so the two must live together.
 */
#include "host/layout/layout_file.hpp"

#include "host/base/log.hpp"

namespace citywalk {
namespace {

// The last two digits of a colour.
std::string Opacity(pugi::xml_attribute alpha) {
  // An alpha of 0.5 gives 127.5, rounded to 128, so "80". Without the attribute the colour stays
  // as written.
  return alpha ? fmt::format("{:02X}", std::lround(std::clamp(alpha.as_float(), 0.0f, 1.0f) * 255)) : "";
}

}  // namespace

std::shared_ptr<LayoutFile> LayoutFile::Parse(std::string name, std::string text) {
  auto file = std::make_shared<LayoutFile>();
  file->Name = std::move(name);
  file->Text = std::move(text);
  auto result =
      file->Xml.load_buffer(file->Text.data(), file->Text.size(), pugi::parse_default, pugi::encoding_utf8);
  if (!result) {
    LogError("{}: {}", file->PlaceAt(result.offset), result.description());
    // pugixml keeps what it read before the error, so the half tree is dropped. The file returned
    // is never null.
    file->Xml.reset();
  }
  return file;
}

std::string LayoutFile::PlaceAt(std::ptrdiff_t offset) const {
  auto end = Text.begin() + std::clamp<std::ptrdiff_t>(offset, 0, Text.size());
  return fmt::format("{}.xml:{}", Name, 1 + std::count(Text.begin(), end, '\n'));
}

LayoutStyle::LayoutStyle(std::shared_ptr<LayoutFile> file) : File(std::move(file)) {
  if (!File) return;
  for (pugi::xml_node each : File->Xml.document_element()) {
    std::string_view kind = each.name();
    std::string name = each.attribute("name").value();
    // Taken off, so that elements don't inherit an entry's name and a template has no parameter
    // called that.
    each.remove_attribute("name");
    bool added = false;
    if (kind == "color" || kind == "size")
      added = Values.emplace(name, each.attribute("value").value() + Opacity(each.attribute("alpha"))).second;
    else if (kind == "text")
      added = Texts.emplace(name, each).second;
    else if (kind == "template")
      added = each.first_child() && Templates.emplace(name, each).second;
    if (!added || name.empty())
      LogError("{}: expected a color, size, text or template with a new name",
               File->PlaceAt(each.offset_debug()));
  }
}

}  // namespace citywalk
