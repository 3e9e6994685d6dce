/*
 * Parses layout XML and sorts the children of a style file's root into values, attribute sets and
 * templates. Broken text is logged and still gives a file, only an empty one. The sets and
 * templates are handles into the style's document, so they hold only as long as File does.
 */
#include "host/layout_file.hpp"

#include "host/log.hpp"

namespace citywalk {

std::shared_ptr<LayoutFile> LayoutFile::Parse(std::string name, std::string text) {
  auto file = std::make_shared<LayoutFile>();
  file->Name = std::move(name);
  file->Text = std::move(text);
  auto result =
      file->Xml.load_buffer(file->Text.data(), file->Text.size(), pugi::parse_default, pugi::encoding_utf8);
  if (!result) {
    LogError("{}: {}", file->PlaceAt(result.offset), result.description());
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
    // Otherwise the name of a colors or sizes element would land in Values too.
    each.remove_attribute("name");
    if (kind == "colors" || kind == "sizes")
      for (pugi::xml_attribute value : each.attributes()) Values[value.name()] = value.value();
    else if (kind == "style" && !name.empty())
      Sets[name] = each;
    else if (kind == "template" && !name.empty() && each.first_child())
      Templates[name] = each;
    else
      LogError("{}: expected colors, sizes, or a style or template with a name",
               File->PlaceAt(each.offset_debug()));
  }
}

}  // namespace citywalk
