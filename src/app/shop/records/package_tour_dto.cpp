/*
 * Turns package records into what pages show: joined texts, a variant found by its id, a contents
 * list headed by the guide's line. An absent optional list is settled first and gives an empty
 * text, an empty list or null; the rich text alone still keeps its title and guide line.
 */
#include "app/shop/records/package_tour_dto.hpp"

#include <ranges>

#include "framework/text/general_text.hpp"

namespace citywalk {

std::string MasterInfo::TagDes() const {
  std::string titles;
  // The line break follows the last title too: "a" and "b" give "a\nb\n".
  for (auto& title : tag) titles += title + "\n";
  return titles;
}

std::string PackageTourInfoDto::GoodIds() const {
  if (!child_package) return "";
  return fmt::format("{}", fmt::join(*child_package | std::views::transform(&ChildPackage::goods_id), ","));
}

// The result points into child_package, so it lasts only as long as this record and its list stay
// unchanged.
const ChildPackage* PackageTourInfoDto::Child(int id) const {
  if (child_package)
    for (auto& child : *child_package)
      if (child.id == id) return &child;
  return nullptr;
}

std::vector<MiddlePackageListItem> MiddlePackage::List() const {
  if (!list) return {};
  // Works on a copy, so the guide's entry put in front doesn't pile up in the record with each
  // call.
  auto items = *list;
  if (line_images)
    items.insert(items.begin(), {.name = GeneralText::Package_GuideStr,
                                 .unit = "份",
                                 .num = 1,
                                 .type = PackageTourDetailType::Package,
                                 .goods = {{.gallery = *line_images, .desc = line_intro}}});
  return items;
}

std::string MiddlePackage::desc() const {
  std::string text = fmt::format("<size=30><color=#FFBA27>{}</color></size>\n", name);
  auto add = [&](const std::string& line) {
    text += fmt::format("<size=25><color=#555555>{}</color></size>\n", line);
  };
  add(GeneralText::Package_GuideStr);
  if (!list) return text;
  for (auto& item : *list) {
    add(fmt::format("{} x{}", item.name, item.num));
    for (auto& good : item.goods)
      text += fmt::format("<size=23><color=#999999>• {}</color></size>\n", good.name);
  }
  return text;
}

}  // namespace citywalk
