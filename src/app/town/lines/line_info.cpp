#include "app/town/lines/line_info.hpp"

#include <fmt/ranges.h>

#include "app/town/lines/line_service.hpp"

namespace citywalk {
namespace {

using Names = std::vector<std::string>;
std::string Joined(const Names& names) { return fmt::format("{}", fmt::join(names, "、")); }

template <class Records>
std::string Line(const Records& records) {
  Names names;
  for (auto& record : records) names.push_back(record.name);
  return names.empty() ? "" : "\n" + Joined(names);
}

// Exploration and talent points of a station; those that aren't found yet by their other name.
Names PointsOf(const LineSite& site) {
  Names names;
  for (auto& point : site.ShownExplorations())
    names.push_back(point->is_complete || !point->figure ? point->name : point->figure->un_name);
  for (auto& point : site.ShownTalents())
    names.push_back(point->is_talent_complete == 1 || !point->trigger_behavior
                        ? point->name
                        : point->trigger_behavior->un_name);
  return names;
}

template <class Points>
Points Shown(Points points) {
  std::erase_if(points, [](auto& point) { return !point || !point->IsShow(); });
  return points;
}

}  // namespace

void LineSite::Reach() {
  is_complete = true;
  for (auto& sight : places)
    if (sight) sight->is_complete = true;
}

ExploreList LineSite::ShownExplorations() const {
  return ShowsExplorations() ? Shown(explorations) : ExploreList();
}

ExpertList LineSite::ShownTalents() const { return ShowsTalents() ? Shown(talents_point) : ExpertList(); }

std::set<int> LineSite::publicPlaceIds() const {
  std::set<int> ids;
  for (auto& point : public_places) ids.insert(point->id);
  return ids;
}

bool MyLineInfo::isChoose() const { return LineService::Instance->IsLineChoose(user_line_id); }

std::string LineSiteInfoDto::placeAndPublicNameCollection() const {
  SharedSite known = LineService::Instance->GetLineSiteDetail(id);
  return (known ? Joined(PointsOf(*known)) : "") + Line(places) + Line(public_places);
}

std::vector<std::shared_ptr<MapCustomLineSite>> MapCustomLine::SortSites() const {
  auto sorted = sites;
  std::ranges::sort(sorted, {}, [](auto& site) { return std::pair(!site->is_need, site->tourism_site_id); });
  return sorted;
}

}  // namespace citywalk
