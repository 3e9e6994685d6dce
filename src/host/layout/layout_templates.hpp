#pragma once
#include <unordered_map>

#include "host/layout/layout_file.hpp"

namespace citywalk {

// Puts styles, templates and included layouts in the place of what names them, so that plain nodes remain.
class LayoutTemplates {
 public:
  LayoutTemplates(LayoutFile& file, const LayoutStyle& style, FindLayoutFile find)
      : file_(file), style_(style), find_(std::move(find)) {}

  void Expand(pugi::xml_node element, int depth = 0);
  // Where an element was written, wherever it stands now.
  std::string PlaceOf(pugi::xml_node element) const;

 private:
  using Values = std::map<std::string, std::string, std::less<>>;
  struct Place {
    const LayoutFile* File;
    std::ptrdiff_t Offset;
  };

  bool expandOnce(pugi::xml_node element);
  void useStyle(pugi::xml_node element);
  void useLayout(pugi::xml_node element, const std::string& other_names);
  void useTemplate(pugi::xml_node element, pugi::xml_node found, const std::string& other_names);
  void fill(pugi::xml_node element, pugi::xml_node model, const LayoutFile& file, const Values& values,
            const std::string& names);
  void settle(pugi::xml_node copy, pugi::xml_node model, const LayoutFile& file, const Values& values);

  LayoutFile& file_;
  const LayoutStyle& style_;
  FindLayoutFile find_;
  std::vector<std::shared_ptr<LayoutFile>> others_;
  std::unordered_map<std::size_t, Place> places_;  // of elements that came from elsewhere
  int elements_ = 0;
  bool endless_ = false;
};

std::vector<std::string> SplitNames(std::string_view names);  // "Image.Button" in its parts
bool IsNodeElement(pugi::xml_node element);  // others, in small letters, are records of its fields

}  // namespace citywalk
